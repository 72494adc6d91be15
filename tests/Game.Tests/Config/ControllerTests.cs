/*
 * Finds the table controllers by reflection, so new ones are covered without being listed here.
 * One test starts the game and looks for collections that stayed empty; the other calls the public
 * lookups with keys that mostly don't exist, with and without loaded tables.
 */
using System.Collections;
using System.Reflection;

namespace Tumbletray.Game.Tests;

/// <summary>Rules that the controllers of all tables follow.</summary>
public class ControllerTests
{
    /// <summary>
    /// DeclaredOnly leaves out members inherited from BaseController and object, which aren't
    /// lookups of the table itself.
    /// </summary>
    const BindingFlags OwnMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Takes only classes that derive directly from BaseController&lt;&gt;; a class further down
    /// the hierarchy wouldn't be found.
    /// </summary>
    static readonly Type[] Controllers = [.. TableCheck.GameTypes
        .Where(type => type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(BaseController<>))];

    /// <summary>
    /// FlattenHierarchy is needed because reflection doesn't return static members of a base class
    /// without it.
    /// </summary>
    static object InstanceOf(Type controller) =>
        controller.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!;

    [Fact]
    public void StartUpFillsEveryTable()
    {
        using var game = new TestGame();
        game.StartUp();
        Assert.Empty(game.LoggedProblems);
        var empty =
            from controller in Controllers
            from field in controller.GetFields(OwnMembers)
            where field.GetValue(InstanceOf(controller)) is ICollection { Count: 0 }
            select $"{controller.Name}.{field.Name}";
        // The other homes and the leagues of teams arrive over the network. Occurrences in the schedule are created on request, and
        // areas are only for testers.
        string[] filledLater =
        [
            "AreasController.areas", "AreasDetailController.stepsOfAreas", "HomeContoller.homes", "HomeContoller.stepsByHome",
            "KXOPSMgr.occurrences", "TeamLvContoller.knownLeagues",
        ];
        // Fails in both directions: for a table that unexpectedly stays empty, and for a listed
        // one that is now filled or renamed. The list has to be in sorted order, like the names it
        // is compared with.
        Assert.Equal(filledLater, empty.Order());
    }

    /// <summary>Tables can be missing, and saves or services can refer to rows that a newer table no longer has.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoLookupThrowsForUnknownKeys(bool hasTables)
    {
        using var game = new TestGame();
        if (hasTables) game.StartUp();
        // Special names are property accessors, and methods without a result are no lookups.
        var lookups =
            from controller in Controllers
            from method in controller.GetMethods(OwnMembers)
            where method.IsPublic && !method.IsSpecialName && method.ReturnType != typeof(void)
            select (Controller: controller, Method: method);
        foreach (var (controller, method) in lookups)
            foreach (int number in (int[])[-100, -1, 0, 1, 7, 100_000])
            {
                // One call uses the same number for all its parameters, converted to their types.
                object?[] arguments = [.. method.GetParameters().Select(parameter => Argument(parameter.ParameterType, number))];
                // Invoke wraps what the method throws, so the message below shows the inner
                // exception.
                var error = Record.Exception(() => method.Invoke(InstanceOf(controller), arguments));
                Assert.True(error is null, $"{controller.Name}.{method.Name}({string.Join(", ", arguments)}): {error?.InnerException}");
            }
    }

    /// <summary>
    /// Enums get values that they may not define, and types not handled here get null, which
    /// reflection turns into the default for a value type.
    /// </summary>
    static object? Argument(Type type, int number)
    {
        if (type == typeof(string)) return $"{number}";
        if (type.IsEnum) return Enum.ToObject(type, number);
        if (type == typeof(bool)) return number > 0;
        return type == typeof(int) ? number : null;
    }
}
