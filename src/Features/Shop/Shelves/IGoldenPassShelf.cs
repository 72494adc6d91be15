namespace Tumbletray.Game;

/// <summary>The feature that sells the golden pass on a shelf of the shop.</summary>
public interface IGoldenPassShelf
{
    /// <summary>Returns that shelf if it is the one of a pack, otherwise null.</summary>
    static IGoldenPassShelf? Of(ShopConfigDB pack) =>
        Participants.Find<IGoldenPassShelf>() is { } shelf && shelf.PackId == pack.PackID ? shelf : null;

    /// <summary>The ID of the pack in the shop's table that says where the shelf is.</summary>
    string PackId { get; }

    float Height { get; }

    /// <summary>Whether the shelf is there at present.</summary>
    bool IsShown { get; }

    ShopShelf Create();
}
