using System.Globalization;

namespace Tumbletray.Game;

/// <summary>A mail: from whom, what is in it, and for how long it waits.</summary>
sealed class MailItem : RectNode
{
    public const float High = 288;

    const float RewardWidth = 118;

    readonly Image card, envelope;
    readonly Label titleText, sendTime, leftTime;
    readonly Stack propLay;
    readonly Button claim;
    readonly Image taken, redTip;
    MailInfor mail = new();

    public MailItem(Action<MailInfor> claimed)
    {
        Children =
        [
            card = new Image(Skins.Row) { Anchor = Anchor.Fill },
            envelope = new Image { Sprite = Things.Portrait("mail"), Anchor = Anchor.TopLeft, Size = new(130), Offset = new(92, -78) },
            redTip = new Image(Skins.RedDot) { Anchor = Anchor.TopLeft, Offset = new(146, -38) },
            titleText = new Label("", Lettering.Reading with { Weight = TextWeight.Black, Size = 44 })
            {
                Align = TextAlign.Start, Inset = new(176, 18, 36, High - 82), SmallestSize = 26, Wrap = false,
            },
            sendTime = new Label("", Lettering.Reading with { Size = 30, Fill = 0x7381B5 }) { Align = TextAlign.Start, Inset = new(176, 76, 500, High - 124), Wrap = false },
            leftTime = new Label("", Lettering.Reading with { Size = 34, Fill = 0xE0483F, Weight = TextWeight.Black }) { Align = TextAlign.Right, Inset = new(440, 76, 36, High - 124), SmallestSize = 24, Wrap = false },
            propLay = new Stack { Anchor = Anchor.BottomLeft, Pivot = new(0, 0), Offset = new(36, 26), Gap = 6 },
            claim = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID195", () => claimed(mail)) { Anchor = Anchor.BottomRight, Size = new(290, 124), Offset = new(-178, 92) },
            taken = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.BottomRight, Size = new(110), Offset = new(-120, 88) },
        ];
        this.EachSecond(Show);
    }

    public void InitItem(MailInfor ItemInfor)
    {
        mail = ItemInfor;
        var sent = DateTimeOffset.FromUnixTimeSeconds(mail.SaveTime);
        sendTime.Text = string.Create(CultureInfo.InvariantCulture, $"{sent.Year}/{sent.Month}/{sent.Day}");
        var rewards = mail.ListItem ?? [];
        // A mail with many things in it shows them smaller.
        float width = MathF.Min(RewardWidth, 640f / Math.Max(rewards.Count, 1));
        propLay.Children = [.. rewards.Select(reward => new UIAwardLay(reward, width))];
        Show();
    }

    void Show()
    {
        titleText.Text = I18N.GetText(mail.StrTitle ?? "", mail.StrTitle ?? "");
        long left = MailModel.TimeLeft(mail);
        bool isWaiting = MailModel.IsWaiting(mail);
        (claim.Active, redTip.Active, taken.Active, leftTime.Active) = (isWaiting, isWaiting, mail.IsOpen, !mail.IsOpen);
        leftTime.Text = left < 1 ? I18N.GetText("ID1366") : I18N.Format("ID1363", left >= 86_400 ? I18N.Format("ID30101", left / 86_400) : Utility.TimeDayHourStr1(left));
        propLay.Alpha = envelope.Alpha = isWaiting ? 1 : 0.5f;
        card.Tint = isWaiting ? Colour.White : new(0.93f, 0.95f, 1);
    }
}
