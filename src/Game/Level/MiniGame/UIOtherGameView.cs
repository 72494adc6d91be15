/*
 * Shows the clinic's waiting room and starts a treatment from it. Refresh finds the first row that
 * isn't passed, empties the room and fills it again through Cabin, Helped and Waiting, so nothing
 * about the patients is kept between visits. The button made by Waiting calls Open, which goes on
 * to UIEarGameView or shows a tip if the patient table lacks the row's model.
 */
namespace Tumbletray.Game;

/// <summary>
/// The patients of the touch game as a place: whoever is next sits in the chair, the last who were helped stand beside it, all others
/// are in their cabins and look over the door.
/// </summary>
public sealed class UIOtherGameView : UIPage
{
    /// <summary>Cabins from the nearest to the farthest: the middle of the opening and its width.</summary>
    static readonly (float X, float Y, float Width)[] cabins =
        [(-351, 232, 292), (0, 232, 292), (351, 232, 292), (-397, 664, 216), (-132, 664, 216), (132, 664, 216), (397, 664, 216)];

    /// <summary>
    /// Door colours by cabin number. Cabin reads this array and the cabins with the same index, so
    /// both need the same length.
    /// </summary>
    static readonly Colour[] doors = [0xFF9DB2, 0x8CCBFF, 0xFFD67A, 0xC8E8B4, 0xDCC8FA, 0xFFD2B4, 0xB8EADF];

    /// <summary>
    /// These sit on whoever waits in the chair, whatever his own troubles are.
    /// </summary>
    static readonly (string Thing, float X, float Y, float Size)[] lodgers = [("burr", 150, 400, 150), ("snail", -78, 436, 170), ("plaster", -64, 318, 110)];

    readonly RectNode room;

    protected override bool EntersAgain => true;

    /// <summary>
    /// The action is handed on as "closed", so it belongs to the end of the visit, not to its
    /// start.
    /// </summary>
    public static void OnShow(Action? call = null) => UIManager.Instance.Show<UIOtherGameView>(closed: call);

    public UIOtherGameView() : base("waitingroom", 0x2FBFAE, "ID35000")
    {
        (Title.Size, Title.Offset) = (new(640, 132), new(0, -92));
        Content = [room = new RectNode("room") { Anchor = Anchor.Fill }];
    }

    protected override void Refresh()
    {
        var rows = EarGameController.Instance.GetEarGameDB();
        // A level without saved data gives null, which doesn't match the pattern and so counts as
        // not passed. The first gap wins, even if later levels are passed.
        int next = rows.FindIndex(static row => EarGameModel.Instance.Data.GetValueOrDefault(row.Level) is not { isPassLevel: true });
        // FindIndex gives -1 when everybody has been helped; the last patient then takes the chair
        // again.
        if (next < 0) next = rows.Count - 1;
        room.DestroyChildren();
        int cabin = 0;
        // Gives cabins in row order to those who are neither in the chair nor beside it. With ten
        // rows and next = 3, row 0 gets cabin 0 with its door open, and rows 4 to 9 get cabins 1
        // to 6. With next = 0 nine rows are left for seven cabins, and the last two stay out.
        for (int i = 0; i < rows.Count; i++)
            if (i != next && i != next - 1 && i != next - 2 && cabin < cabins.Length) room.Add(Cabin(cabin++, rows[i], isHelped: i < next));
        // The latest one helped stands on the right, the one before on the left. With next = 1
        // there is only the right one, with next = 0 nobody.
        for (int i = Math.Max(next - 2, 0); i < next; i++) room.Add(Helped(rows[i], i == next - 1 ? 373 : -373));
        room.Add(Waiting(rows[next]));
    }

    /// <summary>The thing on the board that has come as a patient.</summary>
    static string Who(EarGameConfigDB row) => row.ShowModelName.Split('_')[0];

    /// <summary>
    /// All sizes are shares of the opening's width, so far cabins are near ones made smaller. A
    /// helped guest keeps his cabin, but its door and lock plate are inactive.
    /// </summary>
    static RectNode Cabin(int place, EarGameConfigDB row, bool isHelped)
    {
        var (x, y, width) = cabins[place];
        // Wider than the opening (1.08 against 0.94 of the width), so the clipping node cuts off
        // the sides.
        var guest = new Image { Sprite = Things.LargePortrait(Who(row)), Size = new(width * 1.08f), Offset = new(0, width * 0.12f), Tint = isHelped ? Colour.White : new(0.84f, 0.86f, 0.94f) };
        // The first wait grows with the cabin number and is part of the repeated sequence: a round
        // lasts 5 in cabin 0 and 7.1 in cabin 3, so the guests don't bob in step. Each round ends
        // at the starting height of 0.12 and so joins the next smoothly.
        guest.Repeat(peeping => new Sequence().Wait(place * 0.7f).Append(peeping.OffsetToY(width * 0.19f, 0.5f, Ease.OutBack)).Wait(1.6f)
            .Append(peeping.OffsetToY(width * 0.12f, 0.4f, Ease.InOutSine)).Wait(2.5f));
        return new()
        {
            Offset = new(x, y),
            Children =
            [
                new RectNode { Size = new(width * 0.94f, width * 1.4f), Clips = true, Children = [guest] },
                new Image(ClinicArt.CloseUp("cabindoor", width * 1.12f)) { Offset = new(0, -width * 0.34f), Tint = doors[place], Active = !isHelped },
                new Image(Skins.Pill)
                {
                    Size = new(width * 0.82f, 66), Offset = new(0, -width * 0.36f), Active = !isHelped,
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Left, Size = new(74), Offset = new(12, 6) },
                        new Label($"{UserModel.Instance.CurLevel}/{row.UnLockNum}", Lettering.OnBlue with { Size = 38 }) { Inset = new(54, 0, 14, 4), SmallestSize = 24, Wrap = false },
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// The sign of x mirrors the tick and the heart to the outer side and picks the pauses, so that
    /// the two neighbours don't hop together.
    /// </summary>
    static RectNode Helped(EarGameConfigDB row, float x) => new()
    {
        Offset = new(x, -240),
        Children =
        [
            new Image { Sprite = Things.LargePortrait(Who(row)), Size = new(330) }.Hop(46, 0.24f, pause: x > 0 ? 0.9f : 1.3f),
            new RectNode { Components = [new Particles(Bursts.Glitter with { Around = new(300, 300), Rate = 4, Size = (0.7f, 1.6f) })] },
            new Image { Sprite = Things.Portrait("tick"), Size = new(110), Offset = new(x > 0 ? 110 : -110, -110) },
            new Image { Sprite = Things.Portrait("heart"), Size = new(84) }.Repeat(love => new Sequence()
                .Append(love.OffsetTo(new Vector2(x > 0 ? 60 : -60, 226), 1.4f, Ease.OutSine).From(new Vector4(x > 0 ? 20 : -20, 130, 0, 0))).Join(love.ScaleTo(1, 0.4f, Ease.OutBack).From(0)).Append(love.ScaleTo(0, 0.25f, Ease.InBack)).Wait(x > 0 ? 0.7f : 1.2f)),
        ],
    };

    /// <summary>
    /// The chair's patient with his level, his reward and the button that starts the treatment. The
    /// row is captured by the button, so Open gets the one shown here.
    /// </summary>
    static RectNode Waiting(EarGameConfigDB row) => new()
    {
        Offset = new(0, -480),
        Children =
        [
            new Image { Sprite = Things.LargePortrait(Who(row)), Size = new(660), Offset = new(0, 130) },
            // What has moved in peeps out already.
            .. lodgers.Select(static one => new Image { Sprite = Things.LargePortrait(one.Thing), Offset = new(one.X, one.Y), Size = new(one.Size) }),
            new TextI18N("ID30007", Lettering.OnRed with { Size = 60 }, row.Level) { Offset = new(0, -236) },
            new Image(Skins.Bubble)
            {
                Size = new(230, 200), Offset = new(392, -250), Children = [new UIAwardLay(new PropsClass(row.RewardID, row.RewardNum), 190)],
            },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", () => Open(row)) { Size = new(520, 180), Offset = new(0, -440) },
        ],
    };

    static void Open(EarGameConfigDB row)
    {
        // UIEarGameView indexes the patient table without asking, and a missing key would throw
        // there. A row whose model isn't in the table therefore ends in a tip.
        if (Patient.All.ContainsKey(row.ShowModelName)) UIEarGameView.OnShow(row);
        else UITipView.OnShow(I18N.GetText("ID880"));
    }

    [PictureScene("clinic-room")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        // Progress has to be stored before the page opens, because Refresh reads it to decide who
        // sits where.
        EarGameModel.Instance.SetProgress(1, 100);
        EarGameModel.Instance.SetProgress(2, 100);
        UserModel.Instance.SetLevel(32, static () => OnShow());
    }
}
