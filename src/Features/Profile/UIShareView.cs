/*
 * Takes a photo of the screen, stores it and shows it in a pop-up. OnShow hides the tapped button
 * and posts the screenshot to the main thread. SaveAndShow then encodes and writes the PNG in a
 * background task and posts back to the main thread, which copies it to the clipboard and opens
 * the view. Refresh lays out the photo from the picture and isSaved fields set on opening.
 */
using System.Globalization;
using System.Threading.Tasks;

namespace Tumbletray.Game;

/// <summary>
/// Lets the player share a photo of the screen. The photo is copied to the clipboard, to be pasted into any message, and saved among the
/// player's pictures.
/// </summary>
public sealed partial class UIShareView : UIPopUp
{
    /// <summary>
    /// The card's border is 22 wide at the top and sides but 30 below, so the photo sits (30 - 22)
    /// / 2 = 4 above the card's middle.
    /// </summary>
    const float PhotoHeight = 1000, Margin = 22, LowerMargin = 30;

    const string SayCheese = "ID34903", PhotoIsCopied = "ID34904", PhotoIsSaved = "ID34905";

    readonly PinCard photoCard;
    readonly Image photo;
    readonly ColourRect flash;
    readonly TextI18N savedText;
    Picture? picture;
    bool isSaved;

    /// <summary>Takes a photo of the screen as it is now, but without the button that the player has tapped.</summary>
    public static void OnShow(RectNode button)
    {
        var host = Host.Current;
        // A hidden button means that a photo is being taken already.
        if (host.TakeScreenshot is not { } takePhoto || button.Alpha == 0) return;
        button.Alpha = 0;
        // Posted work runs after this frame has been drawn, without the button.
        host.MainThread.Post(() =>
        {
            try
            {
                SaveAndShow(host, takePhoto());
            }
            finally
            {
                // This runs even if taking the photo throws. Otherwise the button would stay
                // invisible, and its zero alpha would make OnShow ignore later calls.
                button.Alpha = 1;
            }
        });
    }

    static void SaveAndShow(Host host, Picture picture)
    {
        // The invariant culture keeps digits and calendar the same in every language. Dots
        // separate the time because Windows allows no colons in file names.
        string name = string.Create(CultureInfo.InvariantCulture, $"Tumbletray {GameTime.Now:yyyy-MM-dd HH.mm.ss}.png");
        host.TrackWork(Task.Run(() =>
        {
            byte[] png = picture.ToPng();
            // Without folders, or when writing fails, this is false. The photo is still copied and
            // shown, only without the text that says it is saved.
            bool isSaved = host.Folders is { } folders && TrySave(png, Path.Combine(folders.Pictures, name));
            host.MainThread.Post(() =>
            {
                host.Input.CopyPicture(png);
                UIManager.Instance.Show<UIShareView>(view =>
                {
                    view.picture = picture;
                    view.isSaved = isSaved;
                });
            });
        }));
    }

    static bool TrySave(byte[] png, string file)
    {
        try
        {
            File.WriteAllBytes(file, png);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("photo", $"{file} can't be written: {e.Message}");
            return false;
        }
    }

    public UIShareView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(SayCheese, OnCloseClick)
        {
            Size = new(900, 1660),
            Content =
            [
                new Image(Skins.BlueCard)
                {
                    Size = new(800, PhotoHeight + 100), Offset = new(0, 200),
                    Children = [new RectNode("felt") { Inset = new(18, 18, 18, 26), ClipsContent = true, Children = [new Image(Wallboards.Felt)] }],
                },
                photoCard = new PinCard(variant: 1, photo = new Image { Offset = new(0, (LowerMargin - Margin) / 2) }) { Offset = new(0, 216) },
                new Stack
                {
                    Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 216), Vertical = true, Gap = 4,
                    Children =
                    [
                        new TextI18N(PhotoIsCopied, TextStyles.OnPanel with { Size = 46 }) { Size = new(760, 120) },
                        savedText = new TextI18N(PhotoIsSaved, TextStyles.OnPanel with { Size = 40, Fill = 0x7381B5 }) { Size = new(760, 60), Wrap = false },
                    ],
                },
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 90) },
            ],
        },
        flash = new ColourRect(Colour.White) { LetsTouchesThrough = true },
    ];

    /// <summary>
    /// The height is fixed and the width follows the photo's proportions: 1080 by 2160 pixels
    /// become 500 by 1000, on a card of 544 by 1052. The sprite scales the picture for the
    /// requested scale and rounds up to whole pixels, so a scale of 1.5 gives 750 by 1500.
    /// </summary>
    protected override void Refresh()
    {
        savedText.Active = isSaved;
        flash.FadeTo(0, 0.5f).From(1);
        if (picture is not { } taken) return;
        photo.Size = new(PhotoHeight * taken.Width / taken.Height, PhotoHeight);
        photoCard.Size = photo.Size + new Vector2(2 * Margin, Margin + LowerMargin);
        photo.Sprite = new Sprite("photo", photo.Size, scale =>
            taken.Scale((int)MathF.Ceiling(photo.Size.X * scale), (int)MathF.Ceiling(PhotoHeight * scale)));
    }
}
