/*
 * Shows one gift message as a row in a list. Init fills the row and puts it back into its
 * unclaimed state. A tap on the button passes the stored message to UserService, unless the
 * player's lives are full.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>A life that a teammate has sent, with the button to claim it.</summary>
public sealed class LivesBankItem : RectNode
{
    public const float RowHeight = 150;

    readonly PlayerPicture face;

    readonly NameLabel name;
    readonly Image heart;
    readonly Button claim;

    /// <summary>The message that contains the life.</summary>
    GiftsMsg gift = new();

    public LivesBankItem()
    {
        Children =
        [
            new Image(Skins.Row) { Anchor = Anchor.Fill },
            face = new PlayerPicture { Anchor = Anchor.Left, Size = new(116), Offset = new(82, 3) },
            name = new NameLabel { LetterSize = 42, Align = TextAlign.Start, Inset = new(158, 10, 370, 16) },
            heart = new Image { Sprite = Things.SpriteOf("heart"), Anchor = Anchor.Right, Size = new(92), Offset = new(-312, 4) },
            claim = new TextButton(TextId.ClaimShort, OnClaimTapped) { Anchor = Anchor.Right, Size = new(230, 110), Offset = new(-138, 4) },
        ];
    }

    public void Init(GiftsMsg giftsMsg)
    {
        gift = giftsMsg;
        // A claim of the row's previous gift has left the button disabled.
        claim.Interactable = true;
        // Rows are reused, and hearts disappear when they fly off.
        heart.Alpha = 1;
        var look = PlayerLook.FromExtension(gift.ExtentInfo);
        name.Show(gift.Funame, look.NameStyle);
        face.Show(look);
    }

    void OnClaimTapped()
    {
        // With full lives nothing is claimed, and the button stays enabled for a later try.
        if (UserModel.Instance.HasFullLives())
        {
            UIToast.OnShow(I18N.GetText(TextId.LivesAreFull));
            return;
        }
        // Disabled before the request, so that a second tap can't claim the same life again. Only
        // Init enables it.
        claim.Interactable = false;
        UserService.Instance.ClaimTeamLife(gift, life => RewardAnimator.Instance.FlyFromPicture(life, heart));
    }
}
