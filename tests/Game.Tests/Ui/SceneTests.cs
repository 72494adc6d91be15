using System.Text.RegularExpressions;

namespace Tumbletray.Game.Tests;

/// <summary>Tests all views, using the scenes of the picture tool, each of which shows a view with its data.</summary>
public class SceneTests
{
    [Fact]
    public void NoViewLogsErrorsKeepsOldTextsOrLacksRoomForThem()
    {
        var scenes = PictureSceneAttribute.FindAll(typeof(UIPanel).Assembly, typeof(GameFeatures).Assembly, typeof(EventFeatures).Assembly);
        string[] faults = [.. scenes.AsParallel().SelectMany(scene => FindFaults(scene.Value).Select(fault => $"{scene.Key}: {fault}"))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    static List<string> FindFaults(Action<Host> build)
    {
        // The date is fixed, because the time left of an event is a text as well.
        using var game = new TestGame(clock: static () => new(2026, 10, 14, 12, 50, 0, TimeSpan.Zero));
        build(game.Driver.Host);
        I18N.Language = LanguageType.En;
        game.Driver.RunSeconds(0.5f);
        I18N.Language = LanguageType.Arb;
        // Names of players aren't translated, and tips disappear by themselves.
        var untranslated = Host.Current.Screen.Descendants<Label>().Where(label =>
            label is { IsLive: true, IsPlainText: false } && Regex.IsMatch(label.Text, "[a-z]{2}") && label.AncestorOrSelf<UIToast>() is null);
        return [.. untranslated.Select(label => label.Text), .. TextRoom.FindFaults(), .. game.LoggedProblems];
    }
}
