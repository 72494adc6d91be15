namespace Tumbletray.Game;

/// <summary>The state of the duel, shown before a level: both players, their points and the time until the gong.</summary>
sealed class DuelSummaryCard : RectNode
{
    public DuelSummaryCard()
    {
        var arena = ArenaModel.Instance;
        var data = arena.Data;
        Anchor = Anchor.Fill;
        Children =
        [
            CreatePlayerPanel(PlayerLook.Own, data.SelfScore, DuelRing.Red, side: -1),
            CreatePlayerPanel(arena.OpponentLook, data.OtherScore, DuelRing.Blue, side: 1),
            new Image { Sprite = Things.LargeSpriteOf("gong"), Size = new(222), Offset = new(0, 8) },
            new Countdown(() => arena.DuelSecondsLeft, TextStyles.OnOrange with { Size = 42 }) { Size = new(150, 60), Offset = new(0, -3) },
        ];

        // The side is -1 for the left and 1 for the right.
        static RectNode CreatePlayerPanel(PlayerLook look, int points, Colour colour, int side)
        {
            var face = new PlayerPicture { Size = new(170), Offset = new(side * 92, 0) };
            face.Show(look);
            return new RectNode("side")
            {
                Offset = new(side * 254, 10),
                Children =
                [
                    new Image(Accent.Of(colour).Button) { Size = new(330, 200) },
                    face,
                    new Label($"{points}", TextStyles.OnScene with { Size = 92 }) { Size = new(150, 110), Offset = new(side * -70, 4), Wrap = false },
                ],
            };
        }
    }
}
