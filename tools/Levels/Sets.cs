namespace Tumbletray.Levels;

static class Sets
{
    /// <summary>Divides a number into parts that are as equal as possible, and returns one of them.</summary>
    public static uint Part(int total, int parts, int index) => (uint)(total / parts + (index < total % parts ? 1 : 0));
}
