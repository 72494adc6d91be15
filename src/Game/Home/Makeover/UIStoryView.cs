namespace Tumbletray.Game;

/// <summary>A character tells a story line by line. A tap completes the current line or goes on to the next one.</summary>
public sealed partial class UIHomeClothDialogView : UIPanel // alias UIStoryView
{
    const float LetterSeconds = 0.03f, SlideSeconds = 0.45f, DialogY = 340, HiddenY = -800;

    readonly RectNode dialog;
    readonly Image speaker, arrow;
    readonly Label content;
    (IReadOnlyList<string> Lines, string Speaker, bool IsHappy) story;
    int index;
    bool isTyping;

    public override UILayer UILayer => UILayer.Dialog;

    protected override bool ReplaysEntrance => true;

    /// <param name="lines">The text IDs of the lines.</param>
    /// <param name="speaker">The name of the speaker's picture.</param>
    /// <param name="isHappy">Whether the speaker is happy, because the work is done.</param>
    public static void OnShow(IReadOnlyList<string> lines, string speaker, bool isHappy, Action? onClosed = null) =>
        UIManager.Instance.Show<UIStoryView>(view => view.story = (lines, speaker, isHappy), onClosed);

    public UIHomeClothDialogView()
    {
        const string skip = "ID32403";
        Children =
        [
            // The background gets only a little darker, because the story is about the home that is visible there.
            new ColourRect(UIPopUp.Shade.Fade(0.2f)),
            dialog = new RectNode("dialog")
            {
                Anchor = Anchor.Bottom, Offset = new(0, DialogY),
                Children =
                [
                    // Only a happy speaker bounces. This is checked again after each animation, because the view is reused.
                    speaker = new Image { Size = new(620), Offset = new(-220, 420) }
                        .Repeat(image => story.IsHappy ? image.Beat() : new Sequence().Wait(1)),
                    new Image(Skins.Panel) { Size = new(980, 420) },
                    content = new Label("", TextStyles.OnPanel with { Size = 56 }) { Size = new(850, 280), Offset = new(0, 6) },
                    arrow = new Image
                    {
                        Sprite = Things.SpriteOf("arrow"), Size = new(96), Offset = new(410, -140), Angles = new(0, 0, 180), PreloadsWhileInactive = true,
                    }.Repeat(Reactions.Beat),
                ],
            },
            new Button { Anchor = Anchor.Fill, Tapped = OnNextTapped },
            new TextButton(skip, OnCloseClick)
            {
                Style = ButtonStyle.Blue, ReactsToEscape = true, Anchor = Anchor.TopRight, Size = new(336, 132), Offset = new(-195, -86),
            },
        ];
        this.KeepUpdated(() =>
        {
            // There are no lines until the view is first shown.
            if (index < story.Lines?.Count) content.Text = I18N.GetText(story.Lines[index]);
        });
    }

    protected override void OnEnter()
    {
        StopRoutines();
        speaker.Sprite = Things.LargeSpriteOf(story.Speaker);
        index = 0;
        dialog.OffsetToY(DialogY, SlideSeconds, Ease.OutBack).From(HiddenY);
        Run(ShowText(SlideSeconds));
    }

    IEnumerator<Wait> ShowText(float delay = 0)
    {
        content.Text = I18N.GetText(story.Lines[index]);
        content.VisibleCharacters = 0;
        arrow.Active = false;
        isTyping = true;
        yield return delay;
        var writing = content.RevealLetters(LetterSeconds);
        yield return Wait.Until(() => !isTyping || !writing.IsRunning);
        writing.Stop();
        content.VisibleCharacters = int.MaxValue;
        isTyping = false;
        arrow.Active = true;
    }

    void OnNextTapped()
    {
        if (isTyping)
        {
            isTyping = false;
            return;
        }
        index++;
        if (index < story.Lines.Count) Run(ShowText());
        else OnCloseClick();
    }
}
