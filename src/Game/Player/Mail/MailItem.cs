/*
 * Shows one mail at a time and can be given another. The constructor builds the fixed parts once;
 * InitItem then stores a mail and lays out what depends on its rewards, and Show fills in the
 * texts and the claimed or claimable state. Show also runs every second, so the countdown moves
 * and the button goes when the mail can no longer be claimed. HeightOf is static, so a row's
 * height can be found without creating the row.
 */
namespace Tumbletray.Game;

/// <summary>A row of the mailbox: the mail's title, date and rewards, and the time that is left to claim them.</summary>
sealed class MailItem : RectNode
{
    internal const string MailHasExpired = "ID1366";

    /// <summary>
    /// HeightOf and InitItem must both use this limit, or the rows of rewards won't fit the height
    /// reserved for them.
    /// </summary>
    const int MaxPerLine = 4;

    readonly Image card, envelope;
    readonly Label titleText, sendTime, timeLeft;
    readonly Stack rewardStack;
    readonly Button claim;
    readonly Image claimedTick, redDot;
    /// <summary>
    /// An empty mail stands in until InitItem is called, so Show never meets null. The claim button
    /// reads this field when it is tapped, and so passes on the mail shown at that moment.
    /// </summary>
    MailInfor mail = new();

    public MailItem(Action<MailInfor> onClaim)
    {
        Children =
        [
            card = new Image(Skins.Row) { Anchor = Anchor.Fill },
            envelope = new Image { Sprite = Things.SpriteOf("mail"), Anchor = Anchor.TopLeft },
            redDot = new Image(Skins.RedDot) { Anchor = Anchor.TopLeft, Offset = new(166, -34) },
            titleText = new Label("", TextStyles.OnPanel with { Weight = TextWeight.Black, Size = 44 })
            {
                Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Align = TextAlign.Start,
                Size = new(-248, 64), Offset = new(88, -20), SmallestSize = 28, Wrap = false,
            },
            sendTime = new Label("", TextStyles.OnPanel with { Size = 30, Fill = 0x7381B5 })
            {
                Anchor = Anchor.TopLeft, Pivot = new(0, 1), Align = TextAlign.Start, Size = new(300, 48), Offset = new(212, -78), Wrap = false,
            },
            timeLeft = new Label("", TextStyles.OnPanel with { Size = 34, Fill = 0xE0483F, Weight = TextWeight.Black })
            {
                Anchor = Anchor.TopRight, Pivot = new(1, 1), Align = TextAlign.Right,
                Size = new(460, 48), Offset = new(-36, -78), SmallestSize = 28, Wrap = false,
            },
            rewardStack = new Stack { Anchor = Anchor.BottomLeft, Pivot = new(0, 0), Offset = new(36, 20) },
            claim = new TextButton(TextId.ClaimShort, () => onClaim(mail))
            {
                Anchor = Anchor.BottomRight, Size = new(300, 146), Offset = new(-184, 102),
            },
            claimedTick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(100), Offset = new(-96, 0) },
        ];
        this.EachSecond(Show);
    }

    /// <summary>Returns the height of a mail's row. Claimed and expired mails don't show their rewards, so their rows are lower.</summary>
    public static float HeightOf(MailInfor mail)
    {
        if (!MailModel.IsClaimable(mail)) return 160;
        // Without a reward list the comparison with null is false, which gives the height for one
        // line.
        bool hasTwoLines = mail.Rewards?.Count > MaxPerLine;
        return hasTwoLines ? 490 : 344;
    }

    /// <summary>
    /// Call this again when the mail's state changes: the reward cells and the envelope's size are
    /// set only here, not by the update each second.
    /// </summary>
    public void InitItem(MailInfor shownMail)
    {
        mail = shownMail;
        var rewards = mail.Rewards ?? [];
        bool isClaimable = MailModel.IsClaimable(mail);
        bool hasTwoLines = rewards.Count > MaxPerLine;
        // Two lines are split evenly with the odd one on top: 5 rewards give 3 columns, 7 give 4.
        // The minimum of 1 keeps a valid column count when there are no rewards.
        int perLine = Math.Max(hasTwoLines ? (rewards.Count + 1) / 2 : rewards.Count, 1);
        const float availableWidth = 586, gap = 6;
        // Cells shrink only when the line is too narrow: 3 columns keep the full 176, but 4 get
        // 586 / 4 - 6 = 140.5.
        float width = MathF.Min(hasTwoLines ? 150 : 176, availableWidth / perLine - gap);
        // The columns of a stack can't change, so each mail gets a new one.
        rewardStack.Children = isClaimable
            ? [new Stack { Columns = perLine, Gap = gap, Children = [.. rewards.Select(reward => new RewardCell(reward, width))] }]
            : [];
        envelope.Size = new(isClaimable ? 180 : 120);
        envelope.Offset = new(112, isClaimable ? -84 : -80);
        Show();
    }

    void Show()
    {
        // "M" is the day and the month.
        sendTime.Text = Utility.ConvertIntDateTime(mail.SaveTime * 1000.0).ToString("M", I18N.Culture);
        string titleId = mail.TitleId ?? "";
        titleText.Text = I18N.GetText(titleId, titleId);
        bool isClaimable = MailModel.IsClaimable(mail);
        claim.Active = isClaimable;
        redDot.Active = isClaimable;
        claimedTick.Active = mail.IsOpen;
        // An unclaimed mail that has expired has neither button nor tick, only this label saying
        // so.
        timeLeft.Active = !mail.IsOpen;
        ShowTimeLeft();
        envelope.Alpha = isClaimable ? 1 : 0.5f;
        card.Tint = isClaimable ? Colour.White : new(0.93f, 0.95f, 1);
    }

    void ShowTimeLeft()
    {
        long secondsLeft = MailModel.SecondsLeft(mail);
        // With exactly one day left this is still false, so the label counts 1 day; below that it
        // switches to the finer format. Expired mails count as the last day too, and stay red.
        bool isLastDay = secondsLeft < MailModel.Day;
        if (secondsLeft < 1) timeLeft.Text = I18N.GetText(MailHasExpired);
        else
        {
            const string daysText = "ID30101", timeLeftText = "ID1363";
            string time = isLastDay ? Utility.TimeDayHourStr1(secondsLeft) : I18N.Format(daysText, secondsLeft / MailModel.Day);
            timeLeft.Text = I18N.Format(timeLeftText, time);
        }
        // The time is red on the last day, as a warning.
        timeLeft.Style = timeLeft.Style with { Fill = isLastDay ? 0xE0483F : 0x7381B5 };
    }
}
