namespace Tumbletray.Game;

/// <summary>The sign in front of a home that is loading or being built, with a text and a progress bar.</summary>
sealed class HomeSign : Image
{
    public HomeSign(string textId) : base(Skins.GoldRow)
    {
        Size = new(600, 164);
        Children =
        [
            new TextI18N(textId, TextStyles.OnPanel with { Size = 46 }) { Inset = new(30, 14, 30, 86), SmallestSize = 28, Wrap = false },
            Bar = new ProgressBar { Anchor = Anchor.Bottom, Size = new(480, 54), Offset = new(0, 54) },
        ];
    }

    public ProgressBar Bar { get; }
}
