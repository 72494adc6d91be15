using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Keeps the pictures of sprites in a few large textures. A sprite is drawn when it is first needed, and again after it has been shown at
/// another size for some frames; until then the old picture is stretched. A large sprite that takes long appears as a sketch first, and
/// late pictures fade in. Pictures that are no longer needed are removed when memory gets short: large ones first, and never small ones
/// that have been visible in thousands of frames, such as common icons.
/// </summary>
sealed class SpriteAtlas : IDisposable
{
    const int PageSize = 1024, LargestPicture = 4096, SteadyFrames = 4, ForgottenFrames = 300, FamiliarFrames = 3600;

    /// <summary>The number of pixels of late pictures to upload per frame.</summary>
    const int PixelsEach = 512 * 1024;

    /// <summary>The number of seconds in which a late picture fades in.</summary>
    const float FadeTime = 0.25f;

    /// <summary>The number of pixels on all pages, in use or not, from which unneeded pictures are removed.</summary>
    const long KeptPixels = 4_500_000;

    /// <summary>The detail of a sketch, as a fraction of the picture's, and the number of pixels from which a picture gets one.</summary>
    const float Sketch = 0.125f, SketchedPixels = 512 * 512;

    /// <summary>The picture of a sprite at one size.</summary>
    internal sealed class Entry(Sprite sprite, float detail)
    {
        public Sprite Sprite => sprite;

        /// <summary>The number of pixels per unit of the sprite.</summary>
        public float Detail => detail;

        /// <summary>Whether it is a sketch, shown until the slow picture is ready.</summary>
        public bool IsSketch { get; init; }

        public Page? Page { get; set; }

        /// <summary>The position of the picture on the page and its size, in pixels.</summary>
        public Vector2 Corner { get; set; }

        public Vector2 Size { get; set; }
        public long Seen { get; set; }

        /// <summary>The number of frames in which it was visible.</summary>
        public long TimesSeen { get; set; }

        /// <summary>Whether the picture was missing on the screen before it was ready.</summary>
        public bool WasMissed { get; set; }

        public double Arrived { get; set; } = double.NegativeInfinity;

        /// <summary>Whether the picture is needed now.</summary>
        public bool IsUrgent { get; set; }

        int taken;

        /// <summary>Returns true to the first caller only, who then draws the picture.</summary>
        public bool Take() => Interlocked.Exchange(ref taken, 1) == 0;

        public Entry? Next { get; set; }

        /// <summary>Other sizes at which the sprite is shown, until each has a picture of its own.</summary>
        public List<(float Detail, int Frames, long Last)> Wishes { get; } = [];

        /// <summary>Whether the sprite has been shown at this size for several frames in a row.</summary>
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

        /// <summary>Whether the page holds only one large picture.</summary>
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

    /// <summary>Whether a frame waits for pictures that take long to draw.</summary>
    public bool Patient { get; set; }

    /// <summary>
    /// Returns the best picture of a sprite that there is. <paramref name="detail"/> is the number of pixels per unit at present,
    /// <paramref name="restDetail"/> the number when nothing around the sprite is scaled.
    /// </summary>
    /// <param name="when">Whether the sprite is only requested in advance, so that no frame has to wait for it.</param>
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
        // Pictures that stand in for a missing one are visible as well.
        for (var entry = best; entry is not null; entry = entry.Page is null ? entry.Next : null)
        {
            if (entry.Seen != frame) entry.TimesSeen++;
            entry.Seen = frame;
        }
        return best;
    }

    /// <summary>Keeps the pictures of a sprite that is covered at the moment, so that they are there when it reappears.</summary>
    public void Keep(Sprite sprite)
    {
        for (var entry = entries.GetValueOrDefault(sprite); entry is not null; entry = entry.Next) entry.Seen = frame;
    }

    /// <summary>The alpha of a picture that fades in, from 0 to 1.</summary>
    public float PartOf(Entry entry) => (float)Math.Clamp((now - entry.Arrived) / FadeTime, 0, 1);

    static bool Same(float a, float b) => MathF.Abs(a - b) <= 0.002f * b;

    Entry Add(Sprite sprite, float detail, Painter.Ahead when = Painter.Ahead.No)
    {
        var entry = new Entry(sprite, detail) { Seen = frame, Next = entries.GetValueOrDefault(sprite), IsUrgent = when != Painter.Ahead.ForLater };
        entries[sprite] = entry;
        (when == Painter.Ahead.No || Patient ? missing : ahead).Add(entry);
        return entry;
    }

    /// <summary>Hurries a picture that was requested for later but is needed now.</summary>
    void Hurry(Entry entry)
    {
        entry.IsUrgent = true;
        if (entry.Sprite.Slow) DrawBesideGame(entry);
    }

    /// <summary>Draws the missing pictures and uploads those that are ready.</summary>
    /// <param name="now">The time in seconds, which also passes while the game is paused.</param>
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

        // A few pictures are finished before other threads would have started.
        const int few = 40;
        var pictures = new Picture[missing.Count];
        if (Patient || missing.Count > few) Parallel.For(0, missing.Count, Draw);
        else
            for (int i = 0; i < missing.Count; i++) Draw(i);
        for (int i = 0; i < pictures.Length; i++) Put(missing[i], pictures[i]);
        missing.Clear();

        void Draw(int i) => pictures[i] = missing[i].Sprite.Draw(missing[i].Detail);
    }

    /// <summary>
    /// Draws a picture in the background. A large one that takes long gets a sketch first, so that the screen is soon complete, if not
    /// sharp.
    /// </summary>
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

    /// <summary>A picture that is being uploaded to the graphics card.</summary>
    sealed record Landing(Entry Entry, Picture Picture, Page Page, int X, int Y)
    {
        /// <summary>The next row to upload.</summary>
        public int Row { get; set; }

        /// <summary>
        /// The size including a rim that repeats the picture's outermost pixels. Without the rim, neighbours on the page would show through
        /// at the edges.
        /// </summary>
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

    /// <summary>Uploads about this many pixels and returns the exact number.</summary>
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
        // Large pictures get pages of their own, which are freed with them.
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

    /// <summary>Frees the upload buffer and the pictures that are no longer needed, and moves the others to fewer pages.</summary>
    public void TidyUp()
    {
        upload = [];
        Forget();
        Gather();
    }

    /// <summary>Moves the pictures from half-empty pages to earlier ones, beginning with the last page.</summary>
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

    /// <summary>Moves a picture to one of the first pages, if there is room.</summary>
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

    /// <summary>Removes the pictures that are no longer needed, if the pages have more than <see cref="KeptPixels"/> in all.</summary>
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

    /// <summary>
    /// Removes the old pictures of a sprite and returns the rest in the same order, in which later ones stand in for earlier ones.
    /// </summary>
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
