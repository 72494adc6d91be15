namespace Tumbletray.Services;

/// <summary>
/// Limits for the part of a list that a request asks for: it begins at a position counted from 1 and has at most fifty entries.
/// </summary>
static class Page
{
    const int MaxSize = 50;

    public static int Skip(uint firstPosition) => (int)Math.Min(Math.Max(firstPosition, 1) - 1, 1_000_000);

    public static int Size(uint requestedSize) => requestedSize == 0 ? MaxSize : (int)Math.Min(requestedSize, MaxSize);
}
