namespace Tumbletray.Art;

/// <summary>A button's surface with the text style that goes on it. <see cref="Skins"/> says what the colours mean.</summary>
public sealed record ButtonStyle(Sprite Skin, TextStyle TextStyle)
{
    public static readonly ButtonStyle
        Green = new(Skins.GreenButton, TextStyles.OnGreen),
        Blue = new(Skins.BlueButton, TextStyles.OnBlue),
        Orange = new(Skins.OrangeButton, TextStyles.OnOrange),
        Red = new(Skins.RedButton, TextStyles.OnRed),
        Purple = new(Skins.PurpleButton, TextStyles.OnPurple),
        Grey = new(Skins.GreyButton, TextStyles.OnGrey);
}
