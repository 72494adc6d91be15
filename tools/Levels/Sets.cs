namespace Tumbletray.Levels;

static class Sets
{
    /// <summary>Divides a number into parts that are as equal as possible, and returns one of them.</summary>
    public static uint Part(int whole, int parts, int at) => (uint)(whole / parts + (at < whole % parts ? 1 : 0));
}
