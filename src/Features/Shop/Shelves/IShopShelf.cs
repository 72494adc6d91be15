namespace Tumbletray.Game;

/// <summary>A feature that sells something on a shelf of its own in the shop.</summary>
public interface IShopShelf
{
    /// <summary>The ID of the pack in the shop's table that says where the shelf is.</summary>
    string PackId { get; }

    float Height { get; }

    /// <summary>Whether the shelf is there at present.</summary>
    bool IsShown { get; }

    ShopCell Create();
}
