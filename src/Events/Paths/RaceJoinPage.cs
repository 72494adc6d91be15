using System.Collections.Concurrent;

namespace Tumbletray.Game;

/// <summary>The page on which all hundred racers gather on the shore before the start.</summary>
public abstract class RaceJoinPage : CrossingPage
{
    const float Arrival = 1.5f, Farthest = -160, Nearest = -705;

    /// <summary>
    /// The racers stand in rows. In the two front rows each racer is a node of its own; each row behind them is a single picture.
    /// </summary>
    const int Rows = 10, InARow = 10, Alive = 2;

    static readonly ConcurrentDictionary<(string, int), Sprite> crowds = [];

    readonly TextButton next;
    bool isReady;

    protected RaceJoinPage(IHundredRace race) : base(race) => Over.Children =
    [
        new Button { Anchor = Anchor.Fill, Clicked = OnCloseClick },
        next = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172),
        },
    ];

    static float HeightOf(int row) => float.Lerp(Farthest, Nearest, row / (Rows - 1f));

    static Vector2 PlaceOf(int row, int column)
    {
        // Every other row is shifted by half a place, so that its racers are visible through the gaps.
        float place = column - 4.5f + (row & 1) * 0.5f - 0.25f;
        return new(place * 108 * MathF.Sqrt(Crossing.SizeAt(HeightOf(row))), (row * InARow + column) * 29 % 17);
    }

    static Sprite CrowdOf(RaceLook look, int row) => crowds.GetOrAdd((look.Place, row), _ => Collage.Of(
        $"{look.Place}'s crowd {row}", new(1240, 340), Enumerable.Range(0, InARow).SelectMany(column => Somebody(look, row, column))));

    static IEnumerable<Image> Somebody(RaceLook look, int row, int column)
    {
        int number = row * InARow + column, icon = number * 7 % Utility.HeadIcons + 1, frame = number % 17 == 5 ? 1 : 0;
        var at = PlaceOf(row, column) - new Vector2(0, 130);
        return Leaper.Parts(look.Wear, icon, frame, number * 3 + row, at, 102 * Crossing.SizeAt(HeightOf(row)));
    }

    protected override void Refresh()
    {
        isReady = false;
        LayWay(0);
        Title.GetBelow<TextI18N>().First().SetKeyId(Look.Joins);
        var random = Host.Current.LooksRandom;
        int[] framed = [.. Enumerable.Range(0, Alive * InARow).OrderBy(_ => random.Next()).Take(random.Next(3, 7))];
        List<RectNode> crowd = [];
        for (int row = 0; row < Rows - Alive; row++)
        {
            var many = new Image(CrowdOf(Look, row)) { Pivot = new(0.5f, 0.12f), Offset = new(0, HeightOf(row)) };
            Arrive(many, row / (float)Rows);
            crowd.Add(many);
        }
        for (int i = 0; i < Alive * InARow; i++)
        {
            int row = Rows - Alive + i / InARow;
            float size = Crossing.SizeAt(HeightOf(row));
            var look = new PlayerLook($"{random.Next(1, Utility.HeadIcons + 1)}", framed.Contains(i) ? 1 : 0, 0, 0);
            var one = new Leaper(look, Look.Wear, i * 3 + row, 102 * size, i % 3 == 0 ? Leap.Cheers : Leap.Stands)
            {
                Offset = PlaceOf(row, i % InARow) + new Vector2(0, HeightOf(row)),
            };
            Arrive(one, random.NextSingle());
            crowd.Add(one);
        }
        var own = new Leaper(PlayerLook.Own, Look.Wear, 0, 240, Leap.Cheers, isOwn: true) { Offset = new(70, -812) };
        Arrive(own, 1);
        Crowd.Children = [.. crowd, own];
        SoundManager.Instance.PlaySound("hundredPoople.mp3");
        Left = 0;
        next.Active = false;
        Front.Count(0, RacePlan.Racers, Arrival, count => Left = (int)count).Then(() =>
        {
            isReady = next.Active = true;
            next.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        });

        static void Arrive(RectNode who, float when)
        {
            float high = who.Offset.Y;
            who.Scale = default;
            who.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.1f + (Arrival - 0.3f) * when);
            new Sequence().Wait(Arrival + 0.25f * when)
                .Append(who.OffsetToY(high + 40, 0.18f, Ease.OutQuad)).Append(who.OffsetToY(high, 0.2f, Ease.InQuad))
                .Wait(1.6f).Loop(3);
        }
    }

    public override void OnCloseClick()
    {
        if (isReady) Close();
    }
}
