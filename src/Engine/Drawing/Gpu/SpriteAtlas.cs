using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Keeps the pictures of sprites together in a few big textures. A sprite is drawn when it is first wanted, and again
/// once it has been shown at another size for some frames; until then the old picture is stretched. Of a large one that takes
/// long a sketch is seen first, and whatever comes late comes softly. Pictures that nobody wants any more give their room back when it is
/// needed: large ones first, and never icons that are seen all the time.
/// </summary>
sealed class SpriteAtlas : IDisposable
{
    const int PageSize = 1024, LargestPicture = 4096, SteadyFrames = 4, ForgottenFrames = 300, FamiliarFrames = 3600;

    /// <summary>So many pixels of late pictures go to the graphics card in a frame; the rest follows in the next ones.</summary>
    const int PixelsEach = 512 * 1024;

    /// <summary>Seconds in which a late picture appears.</summary>
    const float FadeTime = 0.25f;

    /// <summary>So many pixels may lie there, wanted or not.</summary>
    const long KeptPixels = 4_500_000;

    /// <summary>A sketch has so much of a picture's detail, and those with more pixels have one.</summary>
    const float Sketch = 0.125f, SketchedPixels = 512 * 512;

    /// <summary>The picture of a sprite at one size.</summary>
    internal sealed class Entry(Sprite sprite, float detail)
    {
        public Sprite Sprite => sprite;

        /// <summary>Pixels for each of the sprite's units.</summary>
        public float Detail => detail;

        /// <summary>It stands in for a picture that takes long.</summary>
        public bool IsSketch { get; init; }

        public Page? Page { get; set; }

        /// <summary>Where its pixels start on the page, and how many there are.</summary>
        public Vector2 Corner { get; set; }

        public Vector2 Size { get; set; }
        public long Seen { get; set; }

        /// <summary>In how many frames.</summary>
        public long TimesSeen { get; set; }

        /// <summary>Somebody has seen that it wasn't there.</summary>
        public bool WasMissed { get; set; }

        public double Arrived { get; set; } = double.NegativeInfinity;

        /// <summary>Somebody waits for it.</summary>
        public bool IsUrgent { get; set; }

        int taken;

        /// <summary>Whether the caller is the first who draws it.</summary>
        public bool Take() => Interlocked.Exchange(ref taken, 1) == 0;

        public Entry? Next { get; set; }

        /// <summary>Other sizes in which it is shown, each until it has a picture of its own.</summary>
        public List<(float Detail, int Frames, long Last)> Wishes { get; } = [];

        /// <summary>Whether it has been shown so for some frames in a row.</summary>
        public bool IsSteady(float detail, long frame)
        {
            int place = Wishes.Count - 1;
            while (place >= 0 && !Same(Wishes[place].Detail, detail)) place--;
            if (place < 0)
            {
                for (int i = Wishes.Count - 1; i >= 0; i--)
                    if (Wishes[i].Last < frame - 1) Wishes.RemoveAt(i);
                Wishes.Add((detail, 0, frame));
                return false;
            }
            var (_, frames, last) = Wishes[place];
            if (last == frame) return false;
            Wishes[place] = (detail, frames = last < frame - 1 ? 0 : frames + 1, frame);
            if (frames < SteadyFrames) return false;
            Wishes.RemoveAt(place);
            return true;
        }
    }

    /// <summary>A texture shared by many pictures. Its first pixels are white, for areas of plain colour.</summary>
    internal sealed class Page : IDisposable
    {
        public const int White = 4;

        public Page(int width, int height)
        {
            Texture = new(width, height);
            Room = new(width, height);
            Room.TryTake(White, White, out int x, out int y);
            Span<byte> white = stackalloc byte[White * White * 4];
            white.Fill(255);
            Texture.Write(x, y, White, White, white);
        }

        public GpuTexture Texture { get; }
        public ShelfPacker Room { get; }
        public int Pictures { get; set; }

        /// <summary>It belongs to one large picture.</summary>
        public bool IsOwn { get; init; }

        public long Pixels => (long)Texture.Width * Texture.Height;

        public void Dispose() => Texture.Dispose();
    }

    readonly Dictionary<Sprite, Entry> entries = [];
    readonly List<Page> pages = [new(PageSize, PageSize)];
    readonly List<Entry> missing = [], ahead = [];
    readonly ConcurrentQueue<(Entry, Picture)> late = new();
    readonly Studio studio = new();
    Landing? landing;
    byte[] upload = [];
    long frame;
    double now;

    public Page FirstPage => pages[0];

    /// <summary>Whether a frame waits for pictures that take long.</summary>
    public bool Patient { get; set; }

    /// <summary>
    /// The best picture there is of a sprite. <paramref name="detail"/> is how many pixels a unit covers now,
    /// <paramref name="restDetail"/> how many it covers when nothing around it is scaled.
    /// </summary>
    /// <param name="when">Nobody sees it before that, so no frame has to wait for it.</param>
    public Entry Want(Sprite sprite, float detail, float restDetail, Painter.Ahead when = Painter.Ahead.No)
    {
        float most = Math.Min(LargestPicture, sprite.MostPixels) / MathF.Max(sprite.FullSize.X, sprite.FullSize.Y);
        if (!entries.TryGetValue(sprite, out var first)) return Add(sprite, MathF.Min(restDetail, most), when);
        if (when != Painter.Ahead.ForLater && first is { Page: null, IsUrgent: false }) Hurry(first);
        detail = MathF.Min(detail, most);
        Entry? best = null;
        for (var entry = first; entry is not null; entry = entry.Next)
            if (best is null || MathF.Abs(entry.Detail - detail) < MathF.Abs(best.Detail - detail)) best = entry;
        if (!Same(best!.Detail, detail) && best.Page is not null && when != Painter.Ahead.ForLater && best.IsSteady(detail, frame))
            best = Add(sprite, detail, Painter.Ahead.ForNow);
        // What stands in for a missing one is seen as well.
        for (var entry = best; entry is not null; entry = entry.Page is null ? entry.Next : null)
        {
            if (entry.Seen != frame) entry.TimesSeen++;
            entry.Seen = frame;
        }
        return best;
    }

    /// <summary>Nobody sees it at the moment, but whoever does so next finds it as it was.</summary>
    public void Keep(Sprite sprite)
    {
        for (var entry = entries.GetValueOrDefault(sprite); entry is not null; entry = entry.Next) entry.Seen = frame;
    }

    /// <summary>How much of a picture has appeared, from 0 to 1.</summary>
    public float PartOf(Entry entry) => (float)Math.Clamp((now - entry.Arrived) / FadeTime, 0, 1);

    static bool Same(float a, float b) => MathF.Abs(a - b) <= 0.002f * b;

    Entry Add(Sprite sprite, float detail, Painter.Ahead when = Painter.Ahead.No)
    {
        var entry = new Entry(sprite, detail) { Seen = frame, Next = entries.GetValueOrDefault(sprite), IsUrgent = when != Painter.Ahead.ForLater };
        entries[sprite] = entry;
        (when == Painter.Ahead.No || Patient ? missing : ahead).Add(entry);
        return entry;
    }

    /// <summary>It was drawn for later, and now somebody waits for it.</summary>
    void Hurry(Entry entry)
    {
        entry.IsUrgent = true;
        if (entry.Sprite.Slow) DrawBesideGame(entry);
    }

    /// <summary>Draws what was wanted and isn't there yet.</summary>
    /// <param name="now">Seconds by the clock that never rests.</param>
    public void Fill(double now)
    {
        frame++;
        this.now = now;
        if (missing.Count > 0) DrawMissing();
        foreach (var entry in ahead) DrawBesideGame(entry);
        ahead.Clear();
        for (int left = PixelsEach; left > 0;)
        {
            if (landing is null && late.TryDequeue(out var drawn)) landing = Begin(drawn.Item1, drawn.Item2);
            if (landing is null) break;
            left -= Go(landing, left);
            if (landing.IsOver) landing = null;
        }
    }

    void DrawMissing()
    {
        if (!Patient)
        {
            foreach (var entry in missing)
                if (entry.Sprite.Slow) DrawBesideGame(entry);
            missing.RemoveAll(static entry => entry.Sprite.Slow);
        }

        // A few are there before other processors would have come to help.
        const int few = 40;
        var pictures = new Picture[missing.Count];
        if (Patient || missing.Count > few) Parallel.For(0, missing.Count, Draw);
        else
            for (int i = 0; i < missing.Count; i++) Draw(i);
        for (int i = 0; i < pictures.Length; i++) Put(missing[i], pictures[i]);
        missing.Clear();

        void Draw(int i) => pictures[i] = missing[i].Sprite.Draw(missing[i].Detail);
    }

    /// <summary>Of large ones a sketch comes first: soon the page is whole, if not sharp.</summary>
    void DrawBesideGame(Entry entry)
    {
        var size = entry.Sprite.FullSize * entry.Detail;
        if (!entry.Sprite.Slow)
        {
            Task.Run(() => late.Enqueue((entry, entry.Sprite.Draw(entry.Detail))));
            return;
        }
        bool isLarge = size.X * size.Y >= SketchedPixels;
        if (isLarge)
        {
            entry.Next ??= new(entry.Sprite, entry.Detail * Sketch) { IsSketch = true, Seen = frame };
            if (entry.Next is { IsSketch: true, Page: null } sketch) Draw(sketch, entry.IsUrgent ? Haste.NowAsSketch : Haste.Later);
        }
        Draw(entry, (entry.IsUrgent, isLarge) switch
        {
            (true, false) => Haste.Now,
            (true, true) => Haste.NowButLarge,
            (false, false) => Haste.Later,
            _ => Haste.LaterAndLarge,
        });
    }

    void Draw(Entry entry, Haste haste) => studio.Add(haste, () =>
    {
        if (entry.Take()) late.Enqueue((entry, entry.Sprite.Draw(entry.Detail)));
    });

    /// <summary>A picture on its way to the graphics card.</summary>
    sealed record Landing(Entry Entry, Picture Picture, Page Page, int X, int Y)
    {
        /// <summary>The next one that goes there.</summary>
        public int Row { get; set; }

        /// <summary>A rim that repeats the outermost pixels keeps neighbours from shining through at the edges.</summary>
        public int Width => Picture.Width + 2;

        public int Height => Picture.Height + 2;

        public bool IsOver => Row == Height;
    }

    void Put(Entry entry, Picture picture) => Go(Begin(entry, picture), int.MaxValue);

    Landing Begin(Entry entry, Picture picture)
    {
        var page = FindRoom(picture.Width + 2, picture.Height + 2, out int x, out int y);
        page.Pictures++;
        return new(entry, picture, page, x, y);
    }

    /// <summary>Sends about so many pixels, and tells how many it were.</summary>
    int Go(Landing landing, int pixels)
    {
        var (entry, picture, page, x, y) = landing;
        int width = landing.Width, first = landing.Row, rows = Math.Clamp(pixels / width, 1, landing.Height - first);
        if (upload.Length < width * rows * 4) upload = new byte[width * rows * 4];
        var from = MemoryMarshal.Cast<byte, uint>(picture.Pixels);
        var to = MemoryMarshal.Cast<byte, uint>(upload.AsSpan());
        for (int row = 0; row < rows; row++)
        {
            var source = from.Slice(Math.Clamp(first + row - 1, 0, picture.Height - 1) * picture.Width, picture.Width);
            var target = to.Slice(row * width, width);
            source.CopyTo(target[1..]);
            (target[0], target[^1]) = (source[0], source[^1]);
        }
        page.Texture.Write(x, y + first, width, rows, upload);
        landing.Row += rows;
        if (!landing.IsOver) return width * rows;
        (entry.Page, entry.Corner, entry.Size) = (page, new(x + 1, y + 1), new(picture.Width, picture.Height));
        if (entry.WasMissed) entry.Arrived = now;
        entry.Sprite.WasDrawn = true;
        entry.Sprite.IsSharp |= !entry.IsSketch;
        return width * rows;
    }

    Page FindRoom(int width, int height, out int x, out int y)
    {
        // Large ones come and go with a page of their own.
        bool isLarge = width * height > SketchedPixels || width > PageSize / 2 || height > PageSize / 2;
        for (int attempt = 0; attempt < 2; attempt++)
        {
            foreach (var page in pages)
                if (!isLarge && page.Room.TryTake(width, height, out x, out y)) return page;
            if (attempt == 0) Forget();
        }
        var added = isLarge ? new Page(Math.Max(width, Page.White), height + Page.White) { IsOwn = true } : new Page(PageSize, PageSize);
        pages.Add(added);
        added.Room.TryTake(width, height, out x, out y);
        return added;
    }

    /// <summary>Lets go of what nobody wants any more, and of what only large pictures need.</summary>
    public void TidyUp()
    {
        upload = [];
        Forget();
        Gather();
    }

    /// <summary>Brings what is left on half-empty pages together, from the last one forward.</summary>
    void Gather()
    {
        for (int i = pages.Count - 1; i > 0; i--)
        {
            var page = pages[i];
            if (page.IsOwn) continue;
            var there = entries.Values.SelectMany(Sizes).Where(entry => entry.Page == page).OrderByDescending(static entry => entry.Size.Y).ToArray();
            using (var from = new GpuTarget(page.Texture.Width, page.Texture.Height).With(page.Texture))
                foreach (var entry in there) Move(entry, from, i);
            if (page.Pictures > 0) continue;
            page.Dispose();
            pages.RemoveAt(i);
        }

        static IEnumerable<Entry> Sizes(Entry first)
        {
            for (var entry = first; entry is not null; entry = entry.Next) yield return entry;
        }
    }

    /// <summary>Takes a picture to one of the first pages, if there is room.</summary>
    void Move(Entry entry, GpuTarget from, int pagesBefore)
    {
        var page = entry.Page!;
        var (left, top, width, height) = ((int)entry.Corner.X - 1, (int)entry.Corner.Y - 1, (int)entry.Size.X + 2, (int)entry.Size.Y + 2);
        foreach (var other in pages.Take(pagesBefore))
        {
            if (other.IsOwn || !other.Room.TryTake(width, height, out int x, out int y)) continue;
            from.CopyTo(other.Texture, new(left, top, width, height), x, y);
            page.Room.Give(left, top, width);
            page.Pictures--;
            other.Pictures++;
            (entry.Page, entry.Corner) = (other, new(x + 1, y + 1));
            return;
        }
    }

    /// <summary>Drops what nobody wants any more, if there is much of it.</summary>
    void Forget()
    {
        long held = pages.Sum(static page => page.Pixels);
        if (held < KeptPixels) return;
        HashSet<Entry> old = [];
        foreach (var first in entries.Values)
            for (var entry = first; entry is not null; entry = entry.Next)
                if (entry.Page is { } page && frame - entry.Seen > ForgottenFrames && (page.IsOwn || entry.TimesSeen < FamiliarFrames)) old.Add(entry);
        foreach (var entry in old.Where(static entry => entry.Page!.IsOwn).OrderBy(static entry => entry.Seen).ToArray())
            if (held >= KeptPixels) held -= entry.Page!.Pixels;
            else old.Remove(entry);
        if (held < KeptPixels) old.RemoveWhere(static entry => !entry.Page!.IsOwn);
        foreach (var sprite in entries.Keys.ToArray())
        {
            if (StillWanted(entries[sprite], old) is { } kept) entries[sprite] = kept;
            else if (entries.Remove(sprite)) sprite.WasDrawn = sprite.IsSharp = false;
        }
        for (int i = pages.Count - 1; i > 0; i--)
        {
            if (pages[i].Pictures > 0) continue;
            pages[i].Dispose();
            pages.RemoveAt(i);
        }
    }

    /// <summary>What is left of a sprite's pictures, in their order: older ones stand in for those before them.</summary>
    static Entry? StillWanted(Entry? entry, HashSet<Entry> old)
    {
        if (entry is null) return null;
        entry.Next = StillWanted(entry.Next, old);
        if (entry.Page is not { } page || !old.Contains(entry)) return entry;
        page.Room.Give((int)entry.Corner.X - 1, (int)entry.Corner.Y - 1, (int)entry.Size.X + 2);
        page.Pictures--;
        return entry.Next;
    }

    public void Dispose()
    {
        foreach (var page in pages) page.Dispose();
    }
}
