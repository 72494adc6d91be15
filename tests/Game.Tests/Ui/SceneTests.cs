using System.Text.RegularExpressions;

namespace Tumbletray.Game.Tests;

/// <summary>Every view stands with its data in a scene of the picture tool, so what is wrong with one shows here.</summary>
public class SceneTests
{
    [Fact]
    public void NoViewLogsAFaultKeepsAWordOfTheOldLanguageOrHasTooLittleRoomForOne()
    {
        var scenes = PictureSceneAttribute.FindAll(typeof(UIPanel).Assembly, typeof(EventFeatures).Assembly);
        string[] faults = [.. scenes.AsParallel().SelectMany(scene => Look(scene.Value).Select(wrong => $"{scene.Key}: {wrong}"))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    static List<string> Look(Action<Host> build)
    {
        // Always the same moment, for what is left of an event is a text as well.
        using var game = new TestGame(clock: static () => new(2026, 10, 14, 12, 50, 0, TimeSpan.Zero));
        build(game.Driver.Host);
        I18N.Language = LanguageType.En;
        game.Driver.Seconds(0.5f);
        I18N.Language = LanguageType.Arb;
        // Names of players are in no language, and short messages go by themselves.
        var kept = Host.Current.Screen.GetBelow<Label>().Where(label =>
            label is { IsLive: true, Plain: false } && Regex.IsMatch(label.Text, "[a-z]{2}") && label.GetAbove<UITipView>() is null);
        return [.. kept.Select(label => label.Text), .. TextRoom.FindFaults(), .. game.Faults];
    }
}
