namespace Tumbletray.Game;

/// <summary>A table row with a name for an invented opponent.</summary>
public class UserNameConfigDB
{
    /// <summary>The name itself.</summary>
    public string DefaultID { get; set; } = "";
}

/// <summary>A table row with a word that names of players and teams must not contain.</summary>
public class ForbiddenWordConfigDB
{
    /// <summary>The word itself.</summary>
    public string ID { get; set; } = "";
}
