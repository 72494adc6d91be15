namespace Tumbletray.Game;

/// <summary>Explains how a makeover works.</summary>
public sealed partial class UIHonmeClothTipView : UIPictureHelpView
{
    public static void OnShow() => Explain<UIHonmeClothTipView>(TextId.HomeMakeover,
        // For each picture: the scene, the model on it and the text
        ("table", "buildstar", "ID32400"), ("room", "paintroller", "ID32401"), ("room", "chest_blue", "ID32402"));
}
