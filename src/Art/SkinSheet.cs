/*
 * Lays fourteen of the Skins surfaces out in two columns of a picture scene, all at the same
 * width.
 */
namespace Tumbletray.Art;

/// <summary>A picture scene with all skins.</summary>
static class SkinSheet
{
    [PictureScene("skins")]
    static void Show(Host host)
    {
        Sprite[] skins =
        [
            Skins.GreenButton, Skins.BlueButton, Skins.OrangeButton, Skins.RedButton, Skins.PurpleButton, Skins.GreyButton,
            Skins.Panel, Skins.Title, Skins.Card, Skins.BlueCard, Skins.Slot, Skins.Pill, Skins.Track, Skins.Bar,
        ];
        host.Screen.Add(new ColourRect(0x8FB4FF));
        for (int i = 0; i < skins.Length; i++)
        {
            var size = new Vector2(440, MathF.Min(skins[i].Size.Y, 200));
            // Columns sit at -250 and 250; seven rows go from 880 to -860 in steps of 290.
            host.Screen.Add(new Image(skins[i]) { Size = size, Offset = new(i % 2 * 500 - 250, 880 - i / 2 * 290) });
        }
    }
}
