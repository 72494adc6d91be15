using System.Diagnostics;

namespace Tumbletray.Engine.Tests;

[Collection(nameof(Window))]
public class AudioPlayerTests
{
    static readonly Dictionary<string, Sound> sounds = new()
    {
        ["beep"] = new(() => Tone.Sine(500, 1)),
        ["broken"] = new(() => throw new InvalidOperationException("no such string")),
        ["hum"] = new(() => Tone.Sine(100, 1)) { Loops = true },
    };

    [Fact]
    public void EffectsEndAfterTheirLengthOrWhenStopped()
    {
        var player = new AudioPlayer(sounds);
        player.PlayEffect("home/beep.mp3", pitch: 2);
        player.Update(0.4f);
        Assert.True(player.IsPlayingEffects);
        player.Update(0.2f);
        Assert.False(player.IsPlayingEffects);
        player.PlayEffect("beep");
        player.StopEffects();
        Assert.False(player.IsPlayingEffects);
        Assert.Equal(["home/beep.mp3", "beep"], player.RequestedEffects);
    }

    [Fact]
    public void SoundsThatCannotBePlayedAreSilentAndLogged()
    {
        var lines = new List<string>();
        Log.Target = new(usesConsole: false);
        Log.Target.LineWritten += line => lines.Add(line.Text);
        var player = new AudioPlayer(sounds);
        player.PlayMusic("hum");
        player.PlayMusic("nothing");
        player.PlayEffect("missing.mp3");
        player.PlayEffect("broken");
        Assert.False(player.IsPlayingEffects);
        Assert.Equal("hum", player.Music);
        Assert.Equal(3, lines.Count);
        Assert.Contains("missing.mp3", lines[1]);
    }

    [Fact]
    public void EffectsEndInTimeWithOrWithoutASoundCard()
    {
        var player = new AudioPlayer(sounds) { EffectVolume = 0, MusicVolume = 0 };
        player.Open();
        long start = Stopwatch.GetTimestamp();
        player.PlayMusic("hum");
        player.PlayEffect("beep");
        Assert.True(player.IsPlayingEffects);
        while (player.IsPlayingEffects && Stopwatch.GetElapsedTime(start).TotalSeconds < 20) player.Update(0.1f);
        Assert.False(player.IsPlayingEffects);
        player.Close();
    }
}
