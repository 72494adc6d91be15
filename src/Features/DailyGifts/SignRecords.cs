namespace Tumbletray.Game;

/// <summary>A day of the sign-in calendar. Only the last day grants more than its first item.</summary>
public class SignConfigDB
{
    /// <summary>The day, from 1.</summary>
    public int ID { get; set; }
    /// <summary>Not used at present.</summary>
    public string PropName { get; set; } = "";
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}
