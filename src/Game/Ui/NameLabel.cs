namespace Tumbletray.Game;

/// <summary>A player's name, in the text style that the player has earned: <c>name.Show("Ann", look.NameStyle)</c></summary>
public sealed class NameCom : Label // alias NameLabel
{
    static readonly TextStyle
        plain = TextStyles.OnPanel with { Weight = TextWeight.Black },
        festive = TextStyles.Outlined(0x9A3D0B) with { Fill = 0xFFF3A6, FillBottom = 0xFFB21E },
        special = TextStyles.Outlined(0x0C4A78) with { Fill = 0xD9FFF6, FillBottom = 0x4FD6E8 };

    /// <param name="isOwn">Whether this is the player's own name. It is then always up to date.</param>
    public NameCom(bool isOwn = false)
    {
        IsPlainText = true;
        Wrap = false;
        Ellipsis = true;
        SmallestSize = 28;
        if (isOwn)
            this.KeepUpdated(() => Show(UserModel.Instance.Name, UserModel.Instance.NameStyle), EventEnum.UpdateUserName, EventEnum.UpdateUserNameFront);
    }

    public float LetterSize { get; init; } = 46;

    /// <summary>The style for players who have earned none: dark by default. Set a light one for names on scenery.</summary>
    public TextStyle PlainStyle { get; init; } = plain;

    /// <param name="nameStyle">A <see cref="FrontStatus"/>. Unknown styles are shown as the plain one.</param>
    public void Show(string name, int nameStyle)
    {
        var style = (FrontStatus)nameStyle switch { FrontStatus.FrontPass => festive, FrontStatus.FrontPassAct => special, _ => PlainStyle };
        Style = style with { Size = LetterSize };
        Text = name;
    }
}
