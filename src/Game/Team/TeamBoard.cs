namespace Tumbletray.Game;

/// <summary>The board beside the banner in a team's camp, with the team's name, its description and the number of members.</summary>
sealed class TeamBoard : RectNode
{
    const float Aside = -30;

    readonly Label name, words, people;

    /// <param name="touched">Called when the player taps the board; null if nothing happens then.</param>
    public TeamBoard(Action? touched = null)
    {
        // The camp's banner isn't mirrored in languages written from right to left, so the board beside it isn't either.
        (Anchor, Mirrors) = (Anchor.Top, false);
        var ropes = WoodenSign.Ropes(190, 60);
        ropes.Offset = new(Aside, 0);
        Children =
        [
            ropes,
            new ButtonAnimation(Skins.Tray, touched ?? (static () => { }))
            {
                Size = new(540, 196), Offset = new(Aside, -136), Touchable = touched is not null,
                Children =
                [
                    WoodenSign.Grain(),
                    name = new Label("", Lettering.Over(WoodenSign.Dark) with { Size = 60 })
                    {
                        Plain = true, Inset = new(36, 14, 36, 110), Wrap = false, SmallestSize = 36,
                    },
                    words = new Label("", Lettering.Reading with { Size = 32, Fill = WoodenSign.Dark })
                    {
                        Plain = true, Inset = new(36, 84, 36, 68), Wrap = false, Ellipsis = true,
                    },
                    new Image(Skins.Pill)
                    {
                        Anchor = Anchor.Bottom, Size = new(256, 76), Offset = new(0, 20),
                        Children =
                        [
                            new Stack
                            {
                                Offset = new(-4, 3), Gap = 8,
                                Children =
                                [
                                    new Image { Sprite = Things.Portrait("team"), Size = new(66) },
                                    people = new Label("", Lettering.OnBlue with { Size = 40 }),
                                ],
                            },
                        ],
                    },
                ],
            },
        ];
    }

    public void Show(TeamData team)
    {
        (name.Text, words.Text) = (team.Name ?? "", team.Desc ?? "");
        people.Text = team.Capacity > 0 ? $"{team.CurCount}/{team.Capacity}" : $"{team.CurCount}";
    }
}
