using System.Collections.Concurrent;

namespace Tumbletray.Game;

/// <summary>The page on which all hundred racers gather on the shore before the start.</summary>
public abstract class RaceJoinPage : CrossingPage
{
    const float ArrivalSeconds = 1.5f, BackRowY = -160, FrontRowY = -705;

    /// <summary>
    /// The racers stand in rows. In the two front rows each racer is a node of its own; each row behind them is a single picture.
    /// </summary>
    const int RowCount = 10, RacersPerRow = 10, FrontRowCount = 2;

    /// <summary>
    /// Where the racers' feet are in the picture of a row: the distance below its middle, and the height as a fraction of the whole.
    /// </summary>
    const float FeetBelowMiddle = 130, FeetPivot = 0.12f;

    /// <summary>The width of a racer's picture before <see cref="Crossing.SizeAt"/> makes it smaller in the distance and larger in front.</summary>
    const float RacerSize = 102;

    static readonly Vector2 rowPictureSize = new(1240, 340);

    static readonly ConcurrentDictionary<(string, int), Sprite> rowPictures = [];

    readonly TextButton nextButton;
    bool haveAllArrived;

    protected RaceJoinPage(IHundredRace race) : base(race) => ControlLayer.Children =
    [
        new Button { Anchor = Anchor.Fill, Tapped = OnCloseClick },
        nextButton = new TextButton(TextId.Continue, OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    static float RowY(int row) => float.Lerp(BackRowY, FrontRowY, row / (RowCount - 1f));

    static Vector2 OffsetInRow(int row, int column)
    {
        // Every other row is shifted by half a place, so that its racers are visible through the gaps.
        float shiftedColumn = column - 4.5f + row % 2 * 0.5f - 0.25f;
        // Some racers stand a little further back, without a visible pattern.
        int unevenness = (row * RacersPerRow + column) * 29 % 17;
        // The root keeps distant rows wider than in true perspective.
        return new(shiftedColumn * 108 * MathF.Sqrt(Crossing.SizeAt(RowY(row))), unevenness);
    }

    static Sprite RowPicture(RaceTheme theme, int row) => rowPictures.GetOrAdd((theme.PageSceneryName, row), _ => Collage.Combine(
        $"{theme.PageSceneryName}'s crowd {row}", rowPictureSize, Enumerable.Range(0, RacersPerRow).SelectMany(column => RacerImages(theme, row, column))));

    static IEnumerable<Image> RacerImages(RaceTheme theme, int row, int column)
    {
        // Neighbours have different pictures, and a few racers have a special frame.
        int number = row * RacersPerRow + column, icon = number * 7 % Utility.HeadIconCount + 1, frame = number % 17 == 5 ? 1 : 0;
        var position = OffsetInRow(row, column) - new Vector2(0, FeetBelowMiddle);
        return Leaper.CrowdImages(theme.Outfit, icon, frame, number: number * 3 + row, position, size: RacerSize * Crossing.SizeAt(RowY(row)));
    }

    protected override void Refresh()
    {
        haveAllArrived = false;
        BuildPath(0);
        TitleText.SetText(Theme.JoinTitleId);
        var random = Host.Current.EffectsRandom;
        int[] framed = [.. Enumerable.Range(0, FrontRowCount * RacersPerRow).OrderBy(_ => random.Next()).Take(random.Next(3, 7))];
        List<RectNode> crowd = [];
        for (int row = 0; row < RowCount - FrontRowCount; row++)
        {
            var rowImage = new Image(RowPicture(Theme, row)) { Pivot = new(0.5f, FeetPivot), Offset = new(0, RowY(row)) };
            Arrive(rowImage, row / (float)RowCount);
            crowd.Add(rowImage);
        }
        for (int i = 0; i < FrontRowCount * RacersPerRow; i++)
        {
            int row = RowCount - FrontRowCount + i / RacersPerRow;
            float size = RacerSize * Crossing.SizeAt(RowY(row));
            var look = new PlayerLook($"{random.Next(1, Utility.HeadIconCount + 1)}", Frame: framed.Contains(i) ? 1 : 0, NameStyle: 0, Badge: 0);
            var racer = new Leaper(look, Theme.Outfit, number: i * 3 + row, size, i % 3 == 0 ? LeaperPose.Cheering : LeaperPose.Standing)
            {
                Offset = OffsetInRow(row, i % RacersPerRow) + new Vector2(0, RowY(row)),
            };
            Arrive(racer, random.NextSingle());
            crowd.Add(racer);
        }
        var player = new Leaper(PlayerLook.Own, Theme.Outfit, number: 0, size: 240, LeaperPose.Cheering, isOwn: true) { Offset = new(70, -812) };
        Arrive(player, 1);
        RacerLayer.Children = [.. crowd, player];
        SoundManager.Instance.PlaySound("hundredPoople.mp3");
        CounterValue = 0;
        nextButton.Active = false;
        FrontLayer.TweenNumber(0, RacePlan.RacerCount, ArrivalSeconds, count => CounterValue = (int)count).Then(() =>
        {
            haveAllArrived = true;
            nextButton.Active = true;
            nextButton.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        });

        // Racers appear one after another, then each hops a few times. An order of 0 is the first one, 1 the last one.
        static void Arrive(RectNode node, float order)
        {
            float y = node.Offset.Y;
            node.Scale = default;
            node.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.1f + (ArrivalSeconds - 0.3f) * order);
            new Sequence().Wait(ArrivalSeconds + 0.25f * order)
                .Append(node.OffsetToY(y + 40, 0.18f, Ease.OutQuad)).Append(node.OffsetToY(y, 0.2f, Ease.InQuad))
                .Wait(1.6f).Loop(3);
        }
    }

    public override void OnCloseClick()
    {
        if (haveAllArrived) Close();
    }
}
