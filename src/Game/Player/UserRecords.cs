namespace Tumbletray.Game;

/// <summary>A name for players who have not chosen one.</summary>
public class UserNameConfigDB
{
    public string DefaultID { get; set; } = "";
}

/// <summary>A text that no player or team may take as its whole name.</summary>
public class ForbiddenWordConfigDB
{
    public string ID { get; set; } = "";
}
