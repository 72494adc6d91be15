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
    const float Looking = 1.5f, Leaving = 0.7f;

    readonly Host host = new(new() { Audio = new(GameSounds.All) });
    readonly Window window;
    readonly HashSet<string> tapped = [];
    long last = Stopwatch.GetTimestamp();
    Span longest;

    Openings(int width, int height) => window = new(host, "Bench", (width, height));

    public static void Print(int width, int height)
    {
        const float news = 8;
        VirtualScreen.StartIfNeeded();
        using var tour = new Openings(width, height);
        UserModel.Instance.Data.lv = 28;
        GameStart.Start();
        while (!UIManager.Instance.GetActive<UIHallView>()) tour.Frame();
        SetModel.Instance.ChangePlayerName("Marmalade");
        GuideModel.Instance.SkipGuide();
        tour.Rest(news);
        tour.GoBackTo(nameof(UIHallView));
        Console.WriteLine($"{"longest ms",10} {"own work",10} {"compiling",10} {"garbage",10}");
        foreach (string[] way in tour.TapAll([])) tour.TapAll(way);
    }

    /// <summary>Taps every button on the page that some taps lead to. Returns the taps that lead to each page opened from there.</summary>
    List<string[]> TapAll(string[] way)
    {
        List<string[]> ways = [];
        if (!Follow(way)) return ways;
        string page = Top;
        while (Find(page) is { } button)
        {
            string name = NameOf(button, page);
            tapped.Add(name);
            longest = default;
            Tap(Driver.CentreOf(button), Looking);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{longest.Time,10:0} {longest.Work,10:0} {longest.Compiling,10:0} {longest.Garbage,10:0}  {name} → {Top}"));
            // This view leads into a level, which can't be left quickly.
            if (Top != page && Top != nameof(UILevelEnterPro)) ways.Add([.. way, name]);
            if (!GoBackTo(page) && !(Follow(way) && Top == page)) break;
        }
        return ways;
    }

    bool Follow(string[] way)
    {
        GoBackTo(nameof(UIHallView));
        foreach (string step in way)
        {
            if (Find(Top, step) is not { } button) return false;
            Tap(Driver.CentreOf(button), Looking);
        }
        return true;
    }

    /// <summary>
    /// Finds a button on a page that a tap can reach: the one with the given name, or else the next one that hasn't been tapped yet.
    /// </summary>
    Button? Find(string page, string? name = null)
    {
        List<RectNode> hits = [];
        return host.Screen.GetBelow<Button>().FirstOrDefault(button =>
        {
            if (!button.IsLive || button.ClosesView || !button.Interactable || button.GetAbove<UIPanel>() is not { } view || PageOf(view) != page) return false;
            host.Input.HitTest(Driver.CentreOf(button), hits);
            return hits.FirstOrDefault() == button && (name is null ? !tapped.Contains(NameOf(button, page)) : NameOf(button, page) == name);
        });
    }

    /// <summary>Names a button by its page and its text. Digits are left out, because numbers may change.</summary>
    static string NameOf(Button button, string page)
    {
        string words = string.Concat((button.GetBelow<Label>().FirstOrDefault()?.Text ?? "").Where(char.IsLetter));
        return $"{page}: {(button.Name is { Length: > 0 } name ? name : button.GetType().Name)} {words} {button.Area.Size.Y:0}";
    }

    string Top => host.Screen.GetBelow<UIPanel>().LastOrDefault(static view => view.IsAcitive() && view.UILayer != UILayer.Tips) is { } view
        ? PageOf(view)
        : "";

    static string PageOf(UIPanel view) => view is UIHallView hall && hall.curopenType != OpenType.Main ? $"hall's {hall.curopenType}" : view.GetType().Name;

    /// <summary>Closes whatever is open, with Escape or a tap, until the given page is on top. Returns whether it is.</summary>
    bool GoBackTo(string page)
    {
        const int patience = 20;
        for (int i = 0; i < patience && Top != page; i++)
        {
            string before = Top;
            host.Input.PressKey(Key.Escape);
            Rest(Leaving);
            if (Top == before) Tap(host.Screen.Size / 2, Leaving);
        }
        return Top == page;
    }

    void Tap(Vector2 point, float seconds)
    {
        host.Input.Press(point);
        Frame();
        host.Input.Release();
        Rest(seconds);
    }

    void Rest(float seconds)
    {
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;) Frame();
    }

    void Frame()
    {
        var before = Span.Now;
        long now = Stopwatch.GetTimestamp();
        window.RunFrame((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
        last = now;
        var frame = Span.Now - before;
        if (frame.Time > longest.Time) longest = frame;
        if (1000 / 60.0 - frame.Time is > 0 and var left) Thread.Sleep((int)left);
    }

    public void Dispose()
    {
        window.Dispose();
        host.Dispose();
    }

    /// <summary>
    /// Milliseconds: all that have passed, those in which this thread worked, and those spent on compiling and garbage collection.
    /// </summary>
    readonly record struct Span(double Time, double Work, double Compiling, double Garbage)
    {
        public static Span Now => new(Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency,
            long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1e6,
            JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, GC.GetTotalPauseDuration().TotalMilliseconds);

        public static Span operator -(Span a, Span b) => new(a.Time - b.Time, a.Work - b.Work, a.Compiling - b.Compiling, a.Garbage - b.Garbage);
    }
}
