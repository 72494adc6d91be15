namespace Tumbletray.Game;

/// <summary>A player's name, written the way the player has earned it: <c>name.Show("Ann", look.Front)</c></summary>
public sealed class NameCom : Label
{
    static readonly TextStyle
        plain = Lettering.Reading with { Weight = TextWeight.Black },
        festive = Lettering.Over(0x9A3D0B) with { Fill = 0xFFF3A6, FillBelow = 0xFFB21E },
        special = Lettering.Over(0x0C4A78) with { Fill = 0xD9FFF6, FillBelow = 0x4FD6E8 };

    /// <param name="isOwn">The player's own name, always up to date.</param>
    public NameCom(bool isOwn = false)
    {
        (Plain, Wrap, Ellipsis, SmallestSize) = (true, false, true, 28);
        if (isOwn)
            this.Follow(() => Show(UserModel.Instance.username, UserModel.Instance.UserFront), EventEnum.UpdateUserName, EventEnum.UpdateUserNameFront);
    }

    public float LetterSize { get; init; } = 46;

    /// <summary>How names are written that nothing has been earned for: dark, unless they stand on scenery.</summary>
    public TextStyle Everyday { get; init; } = plain;

    /// <param name="front">1 and 2 are what the season pass brings; everything else is plain.</param>
    public void Show(string name, int front)
    {
        Style = front switch { 1 => festive, 2 => special, _ => Everyday } with { Size = LetterSize };
        Text = name;
    }
}
