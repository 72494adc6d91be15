/*
 * Lists the player's mails and lets them be claimed or deleted. Refresh marks the mailbox as open,
 * which holds back the model's daily deletion until OnExit. Show then takes the sorted list from
 * MailModel, and the row callbacks look up their mail in it by index. Claiming and deleting change
 * the model first and then call Show again, so that rows, footer and empty picture match it.
 */
namespace Tumbletray.Game;

/// <summary>The mailbox: rewards that wait for the player, to be claimed one by one or all at once.</summary>
public sealed partial class UIMailView : UIListPage
{
    internal const string NoMailYet = "ID32940", TidyUp = "ID31400";

    readonly ListView<MailItem> rows;
    readonly RectNode empty;
    readonly TextButton claimAll, deleteOld;
    /// <summary>
    /// After Show this is the model's own list, not a copy, so mails that the model adds or removes
    /// change it at once, while the row count stays as it was until the next Show.
    /// </summary>
    IReadOnlyList<MailInfor> mails = [];

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIMailView>(onClosed: onClosed);

    public UIMailView() : base("mailbox", 0x4A83F5, TextId.Mailbox, Wallboards.HeaderHeight, footerHeight: 190)
    {
        Header.Children = [new Image { Sprite = Things.LargeSpriteOf("biscuit"), Size = new(360), Offset = new(60, -20) }.Repeat(Reactions.SlowPulse)];
        List.Children =
        [
            rows = new ListView<MailItem>(_ => new(Claim), (row, i) => row.InitItem(mails[i]))
            {
                Anchor = Anchor.Fill, HeightOf = i => MailItem.HeightOf(mails[i]), Gap = 24, Margin = 24,
            },
            empty = new RectNode("empty")
            {
                Children =
                [
                    // Some toys lie in an empty mailbox.
                    Toy("beachball", x: -270, row: 0, size: 170), Toy("duck", 270, 1, 176), Toy("teapot", 0, 2, 180),
                    new Image(Skins.Bubble)
                    {
                        Size = new(720, 200), Offset = new(0, 330),
                        Children =
                        [
                            new Image(Skins.Pointer) { Anchor = Anchor.Top, Offset = new(70, 16), Angles = new(0, 0, 180) },
                            new TextI18N(NoMailYet, TextStyles.OnPanel with { Size = 52 }) { Inset = new(36, 14, 36, 24) },
                        ],
                    },
                ],
            },
        ];
        Footer.Children =
        [
            new Image(Skins.Sheet) { Inset = new(-40, -10, -40, -24) },
            deleteOld = new TextButton(TidyUp, DeleteOldMails) { Style = ButtonStyle.Blue, Offset = new(-236, 12), Size = new(420, 150) },
            claimAll = new TextButton(TextId.ClaimAll, ClaimAll) { Offset = new(236, 12), Size = new(420, 150) },
        ];
        // Mails can expire while the mailbox is open.
        this.EachSecond(UpdateButtons);
    }

    /// <summary>Creates a toy in a pigeonhole, <paramref name="row"/> rows down.</summary>
    static RectNode Toy(string picture, float x, int row, float size) => new(picture)
    {
        Offset = new(x, 60 - 262 * row),
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(size * 1.2f, 60), Offset = new(0, -size * 0.42f), Tint = new(0.12f, 0.2f, 0.5f, 0.5f) },
            new Image { Sprite = Things.SpriteOf(picture), Size = new(size) },
        ],
    };

    protected override void Refresh()
    {
        MailModel.Instance.IsMailboxOpen = true;
        // Scrolling to the top happens here and not in Show, which also runs after each claim or
        // deletion.
        rows.ScrollTo(Vector2.Zero);
        Show();
    }

    void Show()
    {
        // The list has to be assigned before the count, because the rows and their heights are
        // read from it by index.
        mails = MailModel.Instance.SortMails();
        rows.Count = mails.Count;
        empty.Active = mails.Count == 0;
        Footer.Active = mails.Count > 0;
        UpdateButtons();
    }

    /// <summary>
    /// Runs each second as well as from Show, since a mail can stop being claimable merely because
    /// time passes.
    /// </summary>
    void UpdateButtons()
    {
        claimAll.Interactable = mails.Any(MailModel.IsClaimable);
        // Enabled as soon as one mail is claimed or expired. With no mails, All is true and Any is
        // false, so both buttons are off.
        deleteOld.Interactable = !mails.All(MailModel.IsClaimable);
    }

    void Claim(MailInfor mail) => Claim([mail]);

    void ClaimAll() => Claim(mails);

    /// <summary>
    /// Claimed and expired mails may be passed in, as the model skips them. If one of two mails has
    /// expired, the other's rewards are shown and no message appears; the message comes only when
    /// nothing was granted.
    /// </summary>
    void Claim(IReadOnlyList<MailInfor> chosenMails)
    {
        var rewards = MailModel.Instance.Claim(chosenMails);
        if (rewards.Count > 0) UIRewardsView.OnShow(rewards, fliesRewards: false);
        // Mails that are still unclaimed have expired.
        else if (chosenMails.Any(static mail => !mail.IsOpen)) UIToast.OnShow(I18N.GetText(MailItem.MailHasExpired));
        rows.Refresh();
        Show();
    }

    /// <summary>Deletes all claimed and expired mails.</summary>
    void DeleteOldMails()
    {
        // This removes mails from the very list that the rows index, so Show must follow directly
        // to correct the count.
        MailModel.Instance.DeceleteTotalInfor();
        Show();
    }

    /// <summary>
    /// Without this, the model would go on skipping its daily deletion after the view has closed.
    /// </summary>
    protected override void OnExit() => MailModel.Instance.IsMailboxOpen = false;
}
