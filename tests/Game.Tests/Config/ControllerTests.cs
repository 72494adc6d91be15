using System.Collections;
using System.Reflection;

namespace Tumbletray.Game.Tests;

/// <summary>What holds for the controllers of all tables.</summary>
public class ControllerTests
{
    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static readonly Type[] Controllers = [.. typeof(GameController).Assembly.GetTypes().Concat(typeof(EventFeatures).Assembly.GetTypes())
        .Where(type => type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(BaseController<>))];

    static object InstanceOf(Type controller) =>
        controller.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!;

    [Fact]
    public void StartUpFillsEveryTable()
    {
        using var game = new TestGame();
        game.StartUp();
        Assert.Empty(game.Faults);
        var empty =
            from controller in Controllers
            from field in controller.GetFields(Own)
            where field.GetValue(InstanceOf(controller)) is ICollection { Count: 0 }
            select $"{controller.Name}.{field.Name}";
        // The other homes and the levels of teams come over the network. Offers are made when somebody asks, and areas are for testers.
        string[] filledLater =
        [
            "AreasController._areas", "AreasDetailController._areasDic", "HomeContoller._areasDic", "HomeContoller._homes",
            "KXOPSMgr.items", "TeamLvContoller._SeverLvConfig",
        ];
        Assert.Equal(filledLater, empty.Order());
    }

    /// <summary>Tables may be missing, and saves and services name things that a newer table no longer has.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoLookupFails(bool hasTables)
    {
        using var game = new TestGame();
        if (hasTables) game.StartUp();
        var lookups =
            from controller in Controllers
            from method in controller.GetMethods(Own)
            where method.IsPublic && !method.IsSpecialName && method.ReturnType != typeof(void)
            select (Controller: controller, Method: method);
        foreach (var (controller, method) in lookups)
            foreach (int number in (int[])[-100, -1, 0, 1, 7, 100_000])
            {
                object?[] arguments = [.. method.GetParameters().Select(parameter => Argument(parameter.ParameterType, number))];
                var error = Record.Exception(() => method.Invoke(InstanceOf(controller), arguments));
                Assert.True(error is null, $"{controller.Name}.{method.Name}({string.Join(", ", arguments)}): {error?.InnerException}");
            }
    }

    static object? Argument(Type type, int number) => type == typeof(string) ? $"{number}"
        : type.IsEnum ? Enum.ToObject(type, number)
        : type == typeof(bool) ? number > 0
        : type == typeof(int) ? number
        : null;
}
