using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Threading;
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>
/// Plays the game in its window at level 28. It taps every button in the hall and on the pages that open there, and prints the longest
/// frame after each tap: <c>dotnet run --project tools/Bench -- openings</c>. The results are meaningful only on an idle machine. With a
/// fresh XDG_CACHE_HOME, they are those of the very first start.
/// </summary>
sealed class Openings : IDisposable
{
    /// <summary>The number of seconds to watch a page that opens, and to wait while one closes.</summary>
    const float OpeningSeconds = 1.5f, ClosingSeconds = 0.7f;

    readonly Host host = new(new() { Audio = new(GameSounds.All) });
    readonly Window window;
    readonly HashSet<string> tapped = [];
    long last = Stopwatch.GetTimestamp();
    Times longest;

    Openings(int width, int height) => window = new(host, "Bench", (width, height));

    public static void Print(int width, int height)
    {
        const float popUpSeconds = 8;
        VirtualDisplay.StartIfNeeded();
        using var openings = new Openings(width, height);
        UserModel.Instance.Data.lv = 28;
        GameStart.Start();
        while (!UIManager.Instance.IsOpen<UIHallView>()) openings.RunFrame();
        SettingsModel.Instance.ChangePlayerName("Marmalade");
        TutorialModel.Instance.SkipAll();
        openings.RunSeconds(popUpSeconds);
        openings.GoBackTo(nameof(UIHallView));
        Console.WriteLine($"{"longest ms",10} {"own work",10} {"compiling",10} {"garbage",10}");
        foreach (string[] taps in openings.TapAll([])) openings.TapAll(taps);
    }

    /// <summary>Taps every button on the page that some taps lead to. Returns the taps that lead to each page opened from there.</summary>
    List<string[]> TapAll(string[] taps)
    {
        List<string[]> openedPages = [];
        if (!RepeatTaps(taps)) return openedPages;
        string page = TopPage;
        while (FindButton(page) is { } button)
        {
            string name = NameOf(button, page);
            tapped.Add(name);
            longest = default;
            Tap(Driver.CentreOf(button), OpeningSeconds);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{longest.Time,10:0} {longest.Work,10:0} {longest.Compiling,10:0} {longest.Garbage,10:0}  {name} → {TopPage}"));
            // This view leads into a level, which can't be left quickly.
            if (TopPage != page && TopPage != nameof(UILevelEnterPro)) openedPages.Add([.. taps, name]);
            if (!GoBackTo(page) && !(RepeatTaps(taps) && TopPage == page)) break;
        }
        return openedPages;
    }

    bool RepeatTaps(string[] taps)
    {
        GoBackTo(nameof(UIHallView));
        foreach (string tap in taps)
        {
            if (FindButton(TopPage, tap) is not { } button) return false;
            Tap(Driver.CentreOf(button), OpeningSeconds);
        }
        return true;
    }

    /// <summary>
    /// Finds a button on a page that a tap can reach: the one with the given name, or else the next one that hasn't been tapped yet.
    /// </summary>
    Button? FindButton(string page, string? name = null)
    {
        List<RectNode> hits = [];
        return host.Screen.Descendants<Button>().FirstOrDefault(button =>
        {
            if (!button.IsLive || button.ReactsToEscape || !button.Interactable) return false;
            if (button.AncestorOrSelf<UIPanel>() is not { } view || PageOf(view) != page) return false;
            host.Input.HitTest(Driver.CentreOf(button), hits);
            return hits.FirstOrDefault() == button && (name is null ? !tapped.Contains(NameOf(button, page)) : NameOf(button, page) == name);
        });
    }

    /// <summary>Names a button by its page and its text. Digits are left out, because numbers may change.</summary>
    static string NameOf(Button button, string page)
    {
        string words = string.Concat((button.Descendants<Label>().FirstOrDefault()?.Text ?? "").Where(char.IsLetter));
        return $"{page}: {(button.Name is { Length: > 0 } name ? name : button.GetType().Name)} {words} {button.Area.Size.Y:0}";
    }

    string TopPage => host.Screen.Descendants<UIPanel>().LastOrDefault(static view => view.IsOpen && view.UILayer != UILayer.Tips) is { } view
        ? PageOf(view)
        : "";

    static string PageOf(UIPanel view) => view is UIHallView hall && hall.CurrentPage != HallTab.Main ? $"hall's {hall.CurrentPage}" : view.GetType().Name;

    /// <summary>Closes whatever is open, with Escape or a tap, until the given page is on top. Returns whether it is.</summary>
    bool GoBackTo(string page)
    {
        const int maxAttempts = 20;
        for (int i = 0; i < maxAttempts && TopPage != page; i++)
        {
            string before = TopPage;
            host.Input.PressKey(Key.Escape);
            RunSeconds(ClosingSeconds);
            if (TopPage == before) Tap(host.Screen.Size / 2, ClosingSeconds);
        }
        return TopPage == page;
    }

    void Tap(Vector2 point, float seconds)
    {
        host.Input.Press(point);
        RunFrame();
        host.Input.Release();
        RunSeconds(seconds);
    }

    void RunSeconds(float seconds)
    {
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;) RunFrame();
    }

    void RunFrame()
    {
        var before = Times.Now;
        long now = Stopwatch.GetTimestamp();
        window.RunFrame((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
        last = now;
        var frame = Times.Now - before;
        if (frame.Time > longest.Time) longest = frame;
        if (1000 / 60.0 - frame.Time is > 0 and var remaining) Thread.Sleep((int)remaining);
    }

    public void Dispose()
    {
        window.Dispose();
        host.Dispose();
    }

    /// <summary>
    /// Milliseconds: all that have passed, those in which this thread worked, and those spent on compiling and garbage collection.
    /// </summary>
    readonly record struct Times(double Time, double Work, double Compiling, double Garbage)
    {
        public static Times Now => new(Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency,
            long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1e6,
            JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, GC.GetTotalPauseDuration().TotalMilliseconds);

        public static Times operator -(Times a, Times b) => new(a.Time - b.Time, a.Work - b.Work, a.Compiling - b.Compiling, a.Garbage - b.Garbage);
    }
}
