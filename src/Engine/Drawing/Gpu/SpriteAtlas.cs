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
    const int PageSize = 1024, MaxPictureSize = 4096;

    /// <summary>The number of frames after which a sprite is drawn again at a new size.</summary>
    const int SteadyFrames = 4;

    /// <summary>The number of frames after which an unseen picture may be removed.</summary>
    const int UnusedFrames = 300;

    /// <summary>The number of frames from which a small picture counts as common, and is never removed.</summary>
    const int CommonPictureFrames = 3600;

    /// <summary>The number of pixels of late pictures to upload per frame.</summary>
    const int UploadedPixelsPerFrame = 512 * 1024;

    /// <summary>The number of seconds in which a late picture fades in.</summary>
    const float FadeSeconds = 0.25f;

    /// <summary>The number of pixels on all pages, in use or not, from which unneeded pictures are removed.</summary>
    const long MaxPixels = 4_500_000;

    /// <summary>The detail of a sketch, as a fraction of the picture's.</summary>
    const float SketchScale = 0.125f;

    /// <summary>
    /// The number of pixels from which a picture counts as large. It then gets a page of its own and, if it is slow, a sketch.
    /// </summary>
    const int LargePicturePixels = 512 * 512;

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

        /// <summary>The space that the picture takes on the page, with its rim of one pixel. Rows are counted from the top.</summary>
        public PixelArea OccupiedSpace => new((int)Corner.X - 1, (int)Corner.Y - 1, (int)Size.X + 2, (int)Size.Y + 2);

        public long LastSeenFrame { get; set; }

        /// <summary>The number of frames in which it was visible.</summary>
        public long SeenFrames { get; set; }

        /// <summary>Whether the picture was missing on the screen before it was ready.</summary>
        public bool WasMissed { get; set; }

        /// <summary>The time at which the picture began to fade in; negative infinity if it doesn't.</summary>
        public double FadeInStart { get; set; } = double.NegativeInfinity;

        /// <summary>Whether the picture is needed now or soon, and not only some time later.</summary>
        public bool IsUrgent { get; set; }

        int claimed;

        /// <summary>
        /// Returns true to the first caller only, who then draws the picture. A picture is queued twice if it becomes urgent while it waits.
        /// </summary>
        public bool TryClaim() => Interlocked.Exchange(ref claimed, 1) == 0;

        /// <summary>The picture of the same sprite at another size, which is shown while this one isn't ready.</summary>
        public Entry? Next { get; set; }

        /// <summary>Other sizes at which the sprite is shown, until each has a picture of its own.</summary>
        public List<(float Detail, int Frames, long LastFrame)> RequestedSizes { get; } = [];

        /// <summary>
        /// Counts a frame in which the sprite is shown at this size, and returns true once there have been several in a row.
        /// </summary>
        public bool BecomesSteady(float detail, long frame)
        {
            int index = RequestedSizes.Count - 1;
            while (index >= 0 && !IsSameDetail(RequestedSizes[index].Detail, detail)) index--;
            if (index < 0)
            {
                for (int i = RequestedSizes.Count - 1; i >= 0; i--)
                    if (RequestedSizes[i].LastFrame < frame - 1) RequestedSizes.RemoveAt(i);
                RequestedSizes.Add((detail, Frames: 0, frame));
                return false;
            }
            var (_, frames, lastFrame) = RequestedSizes[index];
            if (lastFrame == frame) return false;
            frames = lastFrame < frame - 1 ? 0 : frames + 1;
            RequestedSizes[index] = (detail, frames, frame);
            if (frames < SteadyFrames) return false;
            RequestedSizes.RemoveAt(index);
            return true;
        }
    }

    /// <summary>A texture shared by many pictures. Its first pixels are white, for areas of plain colour.</summary>
    internal sealed class Page : IDisposable
    {
        public const int WhiteSize = 4;

        public Page(int width, int height)
        {
            Texture = new(width, height);
            Packer = new(width, height);
            Packer.TryAllocate(WhiteSize, WhiteSize, out int x, out int y);
            Span<byte> white = stackalloc byte[WhiteSize * WhiteSize * 4];
            white.Fill(255);
            Texture.Write(x, y, WhiteSize, WhiteSize, white);
        }

        public GpuTexture Texture { get; }
        public ShelfPacker Packer { get; }
        public int PictureCount { get; set; }

        /// <summary>Whether the page holds only one large picture.</summary>
        public bool HasSinglePicture { get; init; }

        public long PixelCount => (long)Texture.Width * Texture.Height;

        public void Dispose() => Texture.Dispose();
    }

    readonly Dictionary<Sprite, Entry> entries = [];
    readonly List<Page> pages = [new(PageSize, PageSize)];
    readonly List<Entry> neededNow = [], neededSoonOrLater = [];
    readonly ConcurrentQueue<(Entry Entry, Picture Picture)> drawnPictures = new();
    readonly RenderQueue renderQueue = new();
    PictureUpload? currentUpload;
    byte[] uploadBuffer = [];
    long frame;
    double now;

    public Page FirstPage => pages[0];

    /// <summary>Whether a frame waits for pictures that take long to draw.</summary>
    public bool WaitsForPictures { get; set; }

    /// <summary>
    /// Returns the picture of a sprite whose size fits best. It may still have to be drawn. <paramref name="detail"/> is the
    /// number of pixels per unit at present, <paramref name="restDetail"/> the number when nothing around the sprite is scaled.
    /// </summary>
    /// <param name="need">When the picture is needed. A frame waits only for visible sprites that are drawn quickly.</param>
    public Entry Request(Sprite sprite, float detail, float restDetail, SpriteNeed need = SpriteNeed.Visible)
    {
        float maxDetail = Math.Min(MaxPictureSize, sprite.MaxPixelsPerSide) / MathF.Max(sprite.FullSize.X, sprite.FullSize.Y);
        // Many sprites appear while their view is still growing, so the first picture has the size at rest.
        if (!entries.TryGetValue(sprite, out var first)) return Add(sprite, MathF.Min(restDetail, maxDetail), need);
        if (need != SpriteNeed.Later && first is { Page: null, IsUrgent: false }) MakeUrgent(first);
        detail = MathF.Min(detail, maxDetail);
        var best = first;
        for (var entry = first.Next; entry is not null; entry = entry.Next)
            if (MathF.Abs(entry.Detail - detail) < MathF.Abs(best.Detail - detail)) best = entry;
        bool isStretched = best.Page is not null && !IsSameDetail(best.Detail, detail);
        if (isStretched && need != SpriteNeed.Later && best.BecomesSteady(detail, frame)) best = Add(sprite, detail, SpriteNeed.Soon);
        // Pictures that stand in for a missing one are visible as well.
        for (var entry = best; entry is not null; entry = entry.Next)
        {
            if (entry.LastSeenFrame != frame) entry.SeenFrames++;
            entry.LastSeenFrame = frame;
            if (entry.Page is not null) break;
        }
        return best;
    }

    /// <summary>Keeps the pictures of a sprite that is covered at the moment, so that they are there when it reappears.</summary>
    public void KeepPictures(Sprite sprite)
    {
        for (var entry = entries.GetValueOrDefault(sprite); entry is not null; entry = entry.Next) entry.LastSeenFrame = frame;
    }

    /// <summary>The alpha of a picture that fades in, from 0 to 1.</summary>
    public float OpacityOf(Entry entry) => (float)Math.Clamp((now - entry.FadeInStart) / FadeSeconds, 0, 1);

    static bool IsSameDetail(float a, float b) => MathF.Abs(a - b) <= 0.002f * b;

    Entry Add(Sprite sprite, float detail, SpriteNeed need)
    {
        var entry = new Entry(sprite, detail) { LastSeenFrame = frame, Next = entries.GetValueOrDefault(sprite), IsUrgent = need != SpriteNeed.Later };
        entries[sprite] = entry;
        (need == SpriteNeed.Visible || WaitsForPictures ? neededNow : neededSoonOrLater).Add(entry);
        return entry;
    }

    /// <summary>Hurries a picture that was requested for later but is needed now.</summary>
    void MakeUrgent(Entry entry)
    {
        entry.IsUrgent = true;
        // Only slow pictures wait in a queue.
        if (entry.Sprite.IsSlowToDraw) DrawInBackground(entry);
    }

    /// <summary>Draws the missing pictures and uploads those that are ready.</summary>
    /// <param name="now">The time in seconds, which also passes while the game is paused.</param>
    public void DrawAndUpload(double now)
    {
        frame++;
        this.now = now;
        if (neededNow.Count > 0) DrawNeededNow();
        foreach (var entry in neededSoonOrLater) DrawInBackground(entry);
        neededSoonOrLater.Clear();
        for (int remaining = UploadedPixelsPerFrame; remaining > 0;)
        {
            if (currentUpload is null && drawnPictures.TryDequeue(out var finished)) currentUpload = BeginUpload(finished.Entry, finished.Picture);
            if (currentUpload is null) break;
            remaining -= ContinueUpload(currentUpload, remaining);
            if (currentUpload.IsFinished) currentUpload = null;
        }
    }

    void DrawNeededNow()
    {
        if (!WaitsForPictures)
        {
            foreach (var entry in neededNow)
                if (entry.Sprite.IsSlowToDraw) DrawInBackground(entry);
            neededNow.RemoveAll(static entry => entry.Sprite.IsSlowToDraw);
        }

        // A few pictures are finished before other threads would have started.
        const int few = 40;
        var pictures = new Picture[neededNow.Count];
        if (WaitsForPictures || neededNow.Count > few) Parallel.For(0, neededNow.Count, Draw);
        else
            for (int i = 0; i < neededNow.Count; i++) Draw(i);
        for (int i = 0; i < pictures.Length; i++) UploadAtOnce(neededNow[i], pictures[i]);
        neededNow.Clear();

        void Draw(int i) => pictures[i] = neededNow[i].Sprite.Draw(neededNow[i].Detail);
    }

    /// <summary>
    /// Draws a picture in the background. A large one that takes long gets a sketch first, so that the screen is soon complete, if not
    /// sharp.
    /// </summary>
    void DrawInBackground(Entry entry)
    {
        if (!entry.Sprite.IsSlowToDraw)
        {
            Task.Run(() => drawnPictures.Enqueue((entry, entry.Sprite.Draw(entry.Detail))));
            return;
        }
        var size = entry.Sprite.FullSize * entry.Detail;
        bool isLarge = size.X * size.Y >= LargePicturePixels;
        if (isLarge)
        {
            entry.Next ??= new(entry.Sprite, entry.Detail * SketchScale) { IsSketch = true, LastSeenFrame = frame };
            if (entry.Next is { IsSketch: true, Page: null } sketch) Enqueue(sketch, entry.IsUrgent ? RenderPriority.UrgentSketch : RenderPriority.Later);
        }
        Enqueue(entry, (entry.IsUrgent, isLarge) switch
        {
            (true, false) => RenderPriority.Urgent,
            (true, true) => RenderPriority.UrgentLarge,
            (false, false) => RenderPriority.Later,
            _ => RenderPriority.LaterLarge,
        });
    }

    void Enqueue(Entry entry, RenderPriority priority) => renderQueue.Add(priority, () =>
    {
        if (entry.TryClaim()) drawnPictures.Enqueue((entry, entry.Sprite.Draw(entry.Detail)));
    });

    /// <summary>A picture that is being uploaded to the graphics card.</summary>
    sealed record PictureUpload(Entry Entry, Picture Picture, Page Page, int X, int Y)
    {
        /// <summary>The next row to upload.</summary>
        public int NextRow { get; set; }

        /// <summary>
        /// The size including a rim that repeats the picture's outermost pixels. Without the rim, neighbours on the page would show through
        /// at the edges.
        /// </summary>
        public int Width => Picture.Width + 2;

        public int Height => Picture.Height + 2;

        public bool IsFinished => NextRow == Height;
    }

    void UploadAtOnce(Entry entry, Picture picture) => ContinueUpload(BeginUpload(entry, picture), int.MaxValue);

    PictureUpload BeginUpload(Entry entry, Picture picture)
    {
        // One pixel more on each side is for the rim.
        var page = AllocateSpace(picture.Width + 2, picture.Height + 2, out int x, out int y);
        page.PictureCount++;
        return new(entry, picture, page, x, y);
    }

    /// <summary>Uploads about this many pixels and returns the exact number.</summary>
    int ContinueUpload(PictureUpload upload, int pixels)
    {
        var (entry, picture, page, x, y) = upload;
        int width = upload.Width, first = upload.NextRow, rows = Math.Clamp(pixels / width, 1, upload.Height - first);
        if (uploadBuffer.Length < width * rows * 4) uploadBuffer = new byte[width * rows * 4];
        var pixelsToCopy = MemoryMarshal.Cast<byte, uint>(picture.Pixels);
        var buffer = MemoryMarshal.Cast<byte, uint>(uploadBuffer.AsSpan());
        for (int row = 0; row < rows; row++)
        {
            var source = pixelsToCopy.Slice(Math.Clamp(first + row - 1, 0, picture.Height - 1) * picture.Width, picture.Width);
            var target = buffer.Slice(row * width, width);
            source.CopyTo(target[1..]);
            target[0] = source[0];
            target[^1] = source[^1];
        }
        page.Texture.Write(x, y + first, width, rows, uploadBuffer);
        upload.NextRow += rows;
        if (!upload.IsFinished) return width * rows;
        entry.Page = page;
        entry.Corner = new(x + 1, y + 1);
        entry.Size = new(picture.Width, picture.Height);
        if (entry.WasMissed) entry.FadeInStart = now;
        entry.Sprite.HasPicture = true;
        entry.Sprite.HasFinalPicture |= !entry.IsSketch;
        return width * rows;
    }

    Page AllocateSpace(int width, int height, out int x, out int y)
    {
        // Large pictures get pages of their own, which are freed with them.
        bool isLarge = width * height > LargePicturePixels || width > PageSize / 2 || height > PageSize / 2;
        if (!isLarge && AllocateOnExistingPage(width, height, out x, out y) is { } page) return page;
        // This can make room on a page, and frees memory for a new one.
        RemoveUnused();
        if (!isLarge && AllocateOnExistingPage(width, height, out x, out y) is { } pageWithRoom) return pageWithRoom;
        // Each page has room for its white pixels as well.
        var added = isLarge ? new Page(Math.Max(width, Page.WhiteSize), height + Page.WhiteSize) { HasSinglePicture = true } : new Page(PageSize, PageSize);
        pages.Add(added);
        added.Packer.TryAllocate(width, height, out x, out y);
        return added;
    }

    /// <summary>Allocates space on one of the present pages and returns the page; null if none has room.</summary>
    Page? AllocateOnExistingPage(int width, int height, out int x, out int y)
    {
        x = y = 0;
        foreach (var page in pages)
            if (page.Packer.TryAllocate(width, height, out x, out y)) return page;
        return null;
    }

    /// <summary>Frees the upload buffer and the pictures that are no longer needed, and moves the others to fewer pages.</summary>
    public void TidyUp()
    {
        uploadBuffer = [];
        RemoveUnused();
        MergePages();
    }

    /// <summary>Moves the pictures from half-empty pages to earlier ones, beginning with the last page.</summary>
    void MergePages()
    {
        for (int i = pages.Count - 1; i > 0; i--)
        {
            var page = pages[i];
            if (page.HasSinglePicture) continue;
            var onPage = entries.Values.SelectMany(AllSizes).Where(entry => entry.Page == page);
            Entry[] pageEntries = [.. onPage.OrderByDescending(static entry => entry.Size.Y)];
            using (var from = new GpuTarget(page.Texture.Width, page.Texture.Height).Attach(page.Texture))
                foreach (var entry in pageEntries) Move(entry, from, pagesBefore: i);
            if (page.PictureCount > 0) continue;
            page.Dispose();
            pages.RemoveAt(i);
        }
    }

    static IEnumerable<Entry> AllSizes(Entry? first)
    {
        for (var entry = first; entry is not null; entry = entry.Next) yield return entry;
    }

    /// <summary>Moves a picture to one of the first pages, if there is room.</summary>
    void Move(Entry entry, GpuTarget from, int pagesBefore)
    {
        var page = entry.Page!;
        var space = entry.OccupiedSpace;
        foreach (var earlier in pages.Take(pagesBefore))
        {
            if (earlier.HasSinglePicture || !earlier.Packer.TryAllocate(space.Width, space.Height, out int x, out int y)) continue;
            from.CopyTo(earlier.Texture, space, x, y);
            page.Packer.Free(space.Left, space.Bottom, space.Width);
            page.PictureCount--;
            earlier.PictureCount++;
            entry.Page = earlier;
            entry.Corner = new(x + 1, y + 1);
            return;
        }
    }

    /// <summary>Removes the pictures that are no longer needed, if the pages have more than <see cref="MaxPixels"/> in all.</summary>
    void RemoveUnused()
    {
        long pixels = pages.Sum(static page => page.PixelCount);
        if (pixels < MaxPixels) return;
        // While a picture is being drawn, the one that stands in for it stays.
        Entry[] unused = [.. entries.Values.Where(static newest => newest.Page is not null).SelectMany(AllSizes).Where(IsUnused)];
        var large = unused.Where(static entry => entry.Page!.HasSinglePicture);
        var toRemove = new HashSet<Entry>();
        // Large pictures are removed first, beginning with those that haven't been seen for the longest time. Small ones go only if that
        // isn't enough.
        foreach (var entry in large.OrderBy(static entry => entry.LastSeenFrame))
        {
            if (pixels < MaxPixels) break;
            toRemove.Add(entry);
            pixels -= entry.Page!.PixelCount;
        }
        if (pixels >= MaxPixels) toRemove.UnionWith(unused);
        foreach (var sprite in entries.Keys.ToArray())
        {
            var kept = RemovePictures(entries[sprite], toRemove);
            if (kept is null) entries.Remove(sprite);
            else entries[sprite] = kept;
            // What is kept may be only a sketch, or not drawn yet.
            sprite.HasPicture = AllSizes(kept).Any(static entry => entry.Page is not null);
            sprite.HasFinalPicture = AllSizes(kept).Any(static entry => entry is { Page: not null, IsSketch: false });
        }
        for (int i = pages.Count - 1; i > 0; i--)
        {
            if (pages[i].PictureCount > 0) continue;
            pages[i].Dispose();
            pages.RemoveAt(i);
        }
    }

    bool IsUnused(Entry entry) => entry.Page is { } page && frame - entry.LastSeenFrame > UnusedFrames
        && (page.HasSinglePicture || entry.SeenFrames < CommonPictureFrames);

    /// <summary>
    /// Removes some of a sprite's pictures and returns the rest in the same order, in which later ones stand in for earlier ones.
    /// </summary>
    static Entry? RemovePictures(Entry? entry, HashSet<Entry> toRemove)
    {
        if (entry is null) return null;
        entry.Next = RemovePictures(entry.Next, toRemove);
        if (entry.Page is not { } page || !toRemove.Contains(entry)) return entry;
        var space = entry.OccupiedSpace;
        page.Packer.Free(space.Left, space.Bottom, space.Width);
        page.PictureCount--;
        return entry.Next;
    }

    public void Dispose()
    {
        // The next window has to draw these sprites again.
        foreach (var sprite in entries.Keys) sprite.HasPicture = sprite.HasFinalPicture = false;
        foreach (var page in pages) page.Dispose();
    }
}
