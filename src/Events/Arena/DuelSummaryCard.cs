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
            CreateSide(PlayerLook.Own, data.SelfScore, 0xF5333F, side: -1),
            CreateSide(arena.OpponentLook, data.OtherScore, 0x2F7BF0, side: 1),
            new Image { Sprite = Things.LargeSpriteOf("gong"), Size = new(222), Offset = new(0, 8) },
            new Countdown(arena.GetLeftTime, TextStyles.OnOrange with { Size = 42 }) { Size = new(150, 60), Offset = new(0, -3) },
        ];

        static RectNode CreateSide(PlayerLook look, int points, Colour colour, int side)
        {
            var face = new FrameCom { Size = new(170), Offset = new(side * 92, 0) };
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
