/*
 * Shows one title, text and picture in a pop-up whose tree is built once and kept between
 * showings. OnShow stores the three values in content before the view's hooks run, and Refresh
 * then copies them into the panel. The button and the panel both close through OnCloseClick.
 */
namespace Tumbletray.Game;

/// <summary>A few sentences to read, with a picture: <c>UINoteView.OnShow("ID…", "ID…", "heart")</c>.</summary>
public sealed partial class UINoteView : UIPopUp
{
    readonly PopUpPanel panel;
    readonly TextI18N text;
    (string TitleId, string TextId, string Picture) content;

    /// <summary>
    /// If the note is already open, the new content replaces the old, and the callbacks of both
    /// calls run at the one close.
    /// </summary>
    public static void OnShow(string titleId, string textId, string picture, Action? onClosed = null) =>
        UIManager.Instance.Show<UINoteView>(view => view.content = (titleId, textId, picture), onClosed);

    public UINoteView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            Size = new(900, 1180),
            Content =
            [
                text = new TextI18N("", TextStyles.OnPanel with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Size = new(740, 300), Offset = new(0, 372), SmallestSize = 34,
                },
                new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetText(content.TitleId);
        text.SetText(content.TextId);
        panel.Scene = new("garden", groundDistance: 450) { Figures = [PopUpScene.Figure(content.Picture, size: 370)] };
    }
}
