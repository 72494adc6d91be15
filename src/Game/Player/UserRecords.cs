namespace Tumbletray.Game;

/// <summary>A table row with a name for players who haven't chosen one.</summary>
public class UserNameConfigDB
{
    public string DefaultID { get; set; } = "";
}

/// <summary>A table row with a word that names of players and teams must not contain.</summary>
public class ForbiddenWordConfigDB
{
    public string ID { get; set; } = "";
}
