namespace Tumbletray.Game;

/// <summary>Explains how a makeover works.</summary>
public sealed partial class UIHonmeClothTipView : UIPictureHelpView
{
    public static void OnShow() => Explain<UIHonmeClothTipView>(TextId.HomeMakeover,
        // For each picture: the scene, the model on it and the text
        ("table", "buildstar", "ID32400"), // Building stars hide in every level. Win, and they are yours!
        ("room", "paintroller", "ID32401"), // You choose what comes next.
        ("room", "chest_blue", "ID32402")); // Chests wait for you along the way.
}
