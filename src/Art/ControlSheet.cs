/*
 * Fills the host's screen with labels, buttons, a slider, a text field, pages and a long list,
 * built as one nested expression. Three of the controls are also kept in locals, so that a pressed
 * button can write the entered name and the slider's value into the message label. The list
 * creates its rows from a private node type and hands them an index to show.
 */
namespace Tumbletray.Art;

/// <summary>A picture scene with all controls, to look at and to try.</summary>
static class ControlSheet
{
    [PictureScene("controls")]
    static void Show(Host host)
    {
        // The buttons are created before these three variables get their controls, further down in
        // the same expression. That works because the click handlers capture the variables, not
        // their values, and read them only at the press. Without the null start values, the
        // compiler rejects the early calls to CreateButton.
        Label message = null!;
        TextInput name = null!;
        Slider volume = null!;
        host.Screen.Children =
        [
            new Image(Skins.Panel) { Inset = new(40, 40) },
            new Image(Skins.Title)
            {
                Anchor = Anchor.Top, Offset = new(0, -90), Size = new(640, 120),
                Children = [new Label("Controls", TextStyles.OnOrange) { Offset = new(0, 8) }],
            },
            new Stack
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -190), Vertical = true, Gap = 34,
                Children =
                [
                    new Stack
                    {
                        Gap = 24,
                        Children =
                        [
                            CreateButton(ButtonStyle.Green, "Play"),
                            CreateButton(ButtonStyle.Blue, "Later"),
                            CreateButton(ButtonStyle.Red, "Leave"),
                        ],
                    },
                    message = new Label("Nothing pressed yet", TextStyles.OnPanel),
                    new Image(Skins.Pill) { Size = new(300, 92), Children = [new Label("1 240", TextStyles.OnBlue)] },
                    volume = new Slider(Skins.Track, Skins.Bar, new Image(Skins.Card) { Size = new(70, 70) }) { Size = new(700, 58), Value = 0.6f },
                    name = new TextInput(Skins.Slot, TextStyles.OnPanel, "Your name") { Size = new(700, 100), MaxLength = 20 },
                    new PageView
                    {
                        Size = new(900, 200),
                        Pages = [CreatePage("First page", Skins.Card), CreatePage("Second page", Skins.BlueCard), CreatePage("Third page", Skins.Card)],
                    },
                    new ListView<Row>(_ => new(), (row, i) => row.Show(i)) { Size = new(900, 780), RowHeight = 130, Gap = 14, Margin = 10, Count = 5000 },
                ],
            },
        ];

        // With the name Ann and the slider still at 0.6, the first button writes "Play! (Ann,
        // 60%)".
        Button CreateButton(ButtonStyle style, string text) =>
            new(style.Skin, () => message.Text = $"{text}! ({name.Text}, {volume.Value:0%})")
            {
                Size = new(280, 140), Children = [new Label(text, style.TextStyle) { Offset = new(0, 8) }],
            };
    }

    static Image CreatePage(string text, Sprite skin) => new(skin) { Children = [new Label(text, TextStyles.OnPanel)] };

    sealed class Row : RectNode
    {
        readonly Label text;

        /// <summary>
        /// Stores the label while building the children, so that Show can rely on it from its first
        /// call.
        /// </summary>
        public Row() => Children =
        [
            new Image(Skins.Card) { Inset = new(20, 0) },
            text = new Label("", TextStyles.OnPanel) { Anchor = Anchor.Left, Pivot = new(0, 0.5f), Offset = new(70, 0) },
        ];

        /// <summary>
        /// The index starts at 0 and the text at 1, so the last of 5000 rows, index 4999, reads
        /// "Row 5000".
        /// </summary>
        public void Show(int index) => text.Text = $"Row {index + 1}";
    }
}
