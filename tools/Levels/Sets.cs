namespace Tumbletray.Levels;

static class Sets
{
    /// <summary>One of several parts that are as equal as can be and add up to the whole.</summary>
    public static uint Part(int whole, int parts, int at) => (uint)(whole / parts + (at < whole % parts ? 1 : 0));
}
