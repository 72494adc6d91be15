namespace Tumbletray.Game;

/// <summary>The board beside the banner in a team's camp, with the team's name, its description and the number of members.</summary>
sealed class TeamHeader : RectNode
{
    /// <summary>The board hangs a little left of the middle, because the banner is on the right.</summary>
    const float OffsetX = -30;

    readonly Label name, description, memberCount;

    /// <param name="onTapped">Called when the player taps the board; null if nothing happens then.</param>
    public TeamHeader(Action? onTapped = null)
    {
        // The camp's banner isn't mirrored in languages written from right to left, so the board beside it isn't either.
        Anchor = Anchor.Top;
        MirrorsForRtl = false;
        var ropes = WoodenSign.CreateRopes(distance: 190, height: 60);
        ropes.Offset = new(OffsetX, 0);
        Children =
        [
            ropes,
            new GameButton(Skins.Tray, onTapped ?? (static () => { }))
            {
                Size = new(540, 240), Offset = new(OffsetX, -158), Touchable = onTapped is not null,
                Children =
                [
                    WoodenSign.CreateGrain(),
                    name = new Label("", TextStyles.Outlined(WoodenSign.LetterColour) with { Size = 60 })
                    {
                        IsPlainText = true, Inset = new(36, 12, 36, 156), Wrap = false, SmallestSize = 36,
                    },
                    description = new Label("", TextStyles.OnPanel with { Size = 32, Fill = WoodenSign.LetterColour })
                    {
                        IsPlainText = true, Inset = new(32, 84, 32, 66), SmallestSize = 24, Ellipsis = true,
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
                                    new Image { Sprite = Things.SpriteOf("team"), Size = new(66) },
                                    memberCount = new Label("", TextStyles.OnBlue with { Size = 40 }),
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
        name.Text = team.Name ?? "";
        description.Text = team.Desc ?? "";
        // The capacity of a team that was just created isn't known until the service has sent the team's data.
        memberCount.Text = team.Capacity > 0 ? $"{team.CurCount}/{team.Capacity}" : $"{team.CurCount}";
    }
}
