namespace Tumbletray.Game;

/// <summary>A race before a level: all who race, the best first.</summary>
sealed class StandingStrip : RectNode
{
    const int Most = 5;
    const float Wide = 156;

    /// <param name="racers">By place; the last one shown is the player, if he would not be seen.</param>
    public StandingStrip(IEnumerable<(string Name, PlayerLook Look, string Score, bool IsOwn)> racers)
    {
        var all = racers.Select(static (racer, i) => (Place: i + 1, Racer: racer)).ToList();
        var shown = all.Take(Most).ToList();
        if (all.Find(static one => one.Racer.IsOwn) is { Place: > Most } own) shown[^1] = own;
        Anchor = Anchor.Fill;
        Children = [new Stack { Gap = 14, Offset = new(0, -14), Children = [.. shown.Select(static one => Card(one.Place, one.Racer.Name, one.Racer.Look, one.Racer.Score, one.Racer.IsOwn))] }];
    }

    static Image Card(int place, string name, PlayerLook look, string score, bool isOwn)
    {
        var face = new FrameCom { Size = new(108), Offset = new(0, 42) };
        face.Show(look, isMarked: isOwn);
        return new(isOwn ? Skins.OwnRow : Skins.Row)
        {
            Size = new(Wide, 240),
            Children =
            [
                face,
                new Label(name, Lettering.Reading with { Size = 32 }) { Plain = true, Size = new(Wide - 20, 40), Offset = new(0, -30), Wrap = false, SmallestSize = 28, Ellipsis = true },
                new Label(score, Lettering.OnScene with { Size = 50 }) { Size = new(Wide - 16, 60), Offset = new(0, -72), Wrap = false },
                place <= PlayerRow.Cups.Count ? new Image { Sprite = Things.Portrait(PlayerRow.Cups[place - 1]), Anchor = Anchor.TopLeft, Size = new(70), Offset = new(22, -26) }
                    : new Label($"{place}", Lettering.OnBlue with { Size = 44 }) { Anchor = Anchor.TopLeft, Offset = new(24, -28) },
            ],
        };
    }
}
