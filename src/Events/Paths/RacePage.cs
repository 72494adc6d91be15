namespace Tumbletray.Game;

/// <summary>
/// The page of a race. It plays what has happened since the player last looked: the player leaps first, the others follow, some sink, and
/// the camera moves on. The animation is a function of time, so a tap can speed it up. Saving and paying don't depend on it.
/// </summary>
public abstract partial class RacePage : CrossingPage
{
    /// <summary>
    /// The phases of the page. First it plays the news. Then it rests, celebrates a victory or offers a boat, which finally sails.
    /// </summary>
    enum Act { Plays, Rests, Celebrates, Offers, Sails }

    // The timing of a step, in seconds
    const float Pause = 0.3f, FirstHop = 0.05f, NextHops = 0.6f, Gap = 0.05f, Sinks = 2, Sinking = 0.8f, GoesOn = 2.7f, Going = 0.7f;

    const float Hurry = 7;

    readonly TextButton next;
    readonly Image level;
    readonly ButtonAnimation boat;
    readonly Label levelText, boatText;
    readonly Button touch;
    readonly List<Racer> racers = [];

    RaceNews news;
    float time, speed, camera;
    int harbour;
    Act act;
    bool isVisit;
    UIActivityGuideView? lesson;

    /// <summary>Actions, and the time in the step at which each one is due.</summary>
    readonly List<(float At, Action What)> due = [];

    protected RacePage(IHundredRace race) : base(race) => Over.Children =
    [
        touch = new Button { Anchor = Anchor.Fill, Clicked = Touched },
        level = new Image(Skins.Pill)
        {
            Name = "LevelText", Anchor = Anchor.Top, Size = new(250, 92), Offset = new(-380, -390),
            Children =
            [
                new Image { Sprite = Things.Portrait(race.Look.Wear.Boot), Size = new(108), Offset = new(-84, 10) },
                levelText = new Label("", Lettering.OnBlue with { Size = 54 }) { Offset = new(34, 4) },
            ],
        },
        boat = new ButtonAnimation(Skins.Pill, ShowShare)
        {
            Name = "BoatGuideAward", Anchor = Anchor.Top, Size = new(250, 92), Offset = new(-380, -500),
            Children =
            [
                new Image { Sprite = Things.Portrait("rowboat"), Size = new(128), Offset = new(-84, 12) },
                boatText = new Label("", Lettering.OnBlue with { Size = 54 }) { Offset = new(34, 4) },
            ],
        },
        Words = new RectNode("words") { Anchor = Anchor.Bottom },
        next = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnNext) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    RectNode Words { get; }

    /// <summary>Whether the step has been played to its end.</summary>
    bool IsOver => act != Act.Plays;

    /// <param name="isVisit">Whether the player has opened the page to go on from here. It then has a button for the next level.</param>
    protected static void Open<T>(Action? next, bool isEnd, bool isVisit) where T : RacePage, new() =>
        UIManager.Instance.Show<T>(page => (page.IsEnd, page.isVisit) = (isEnd, isVisit), next);

    protected override void Refresh()
    {
        news = Race.TakeNews();
        (time, speed, act) = (-Pause, 1, Act.Plays);
        due.Clear();
        lesson?.Destroy();
        lesson = null;
        LayWay(news.From);
        // On the last stone, the racers stand in front of the pot.
        HasCoinsAbove = news.From + 1 >= Race.Steps;
        Title.GetBelow<TextI18N>().First().SetKeyId(Look.TitleId);
        if (StoneOf(news.From) is { } stone) stone.IsTaken = true;
        Front.DestroyChildren();
        Words.DestroyChildren();
        next.Active = false;
        touch.Active = true;
        (levelText.Text, Left) = ($"{news.From}/{Race.Steps}", Race.LeftAt(news.From, isPastBoat: true));
        ShowNextBoat(news.From);
        Gather();
        Plan();
        Show();
        if (Race.Lesson is { } steps && !IsEnd)
        {
            Race.LearnLesson();
            Add(lesson = new UIActivityGuideView(steps, this, Rest));
        }
        else Rest();
    }

    /// <summary>Shows the step at which the next boat waits.</summary>
    /// <param name="from">The player's step. Only boats at later steps count.</param>
    void ShowNextBoat(int from)
    {
        harbour = Enumerable.Range(from + 1, Race.Steps - from).FirstOrDefault(step => Race.ShareAt(step).Count > 0);
        (boat.Active, boatText.Text) = (harbour > 0, $"{harbour}");
    }

    /// <summary>Shows the rewards in the next boat.</summary>
    void ShowShare() => RewardTipsShow.OnShow(boat, Race.ShareAt(harbour));

    /// <summary>Shows at once how to go on if there is no step to play. Called after the tutorial, if there is one.</summary>
    void Rest()
    {
        if (!news.IsStep) End();
    }

    // Planning a step

    /// <summary>Places the racers where the last step left them, with the player in front, and decides who drops out now.</summary>
    void Gather()
    {
        int to = news.From + 1, shown = Race.ShownAt(news.From) - 1;
        int others = news.IsStep ? Race.ShownAt(Math.Min(to, Race.Steps)) - 1 : shown;
        // No more racers can drop out than are shown.
        int fallers = news.IsStep ? Math.Clamp(Race.FallersAt(to) - (news.HasFallen ? 1 : 0), 0, shown) : 0;
        int stay = shown - fallers;
        var faces = Race.Record.Faces;
        var random = Host.Current.LooksRandom;
        int[] falling = [.. Enumerable.Range(0, shown).OrderBy(_ => random.Next()).Take(fallers)];
        // Other racers arrive to take the places of some who drop out.
        int arriving = news.IsStep ? Math.Clamp(others - stay, 0, faces.Count - 1 - shown) : 0;
        Vector2[] here = SpotsFor(shown, isGoal: news.From == Race.Steps), there = SpotsFor(stay + arriving, isGoal: to >= Race.Steps);
        racers.Clear();
        int hops = 1;
        for (int i = 0; i < shown + arriving; i++)
        {
            bool isNew = i >= shown, falls = !isNew && falling.Contains(i);
            var from = isNew ? new((i - shown - 1) * 220, -620) : here[i];
            var racer = new Racer(new(LookOf(faces[i]), Look.Wear, i, 148), from, i) { Falls = falls };
            if (!falls)
            {
                racer.To = there[hops - 1];
                racer.Begins = NextHops + Gap * hops++;
            }
            racers.Add(racer);
        }
        racers.Add(new(new(PlayerLook.Own, Look.Wear, 0, 200, isOwn: true), new(0, -122), racers.Count)
        {
            To = new(0, to >= Race.Steps ? -168 : -122), Begins = FirstHop, Falls = news.HasFallen, IsOwn = true,
        });
        Crowd.Children = [.. racers.Select(static racer => racer.Body)];
    }

    /// <summary>Returns places on a stone in rows, from the back to the front. The space in front of them is for the player.</summary>
    static Vector2[] SpotsFor(int count, bool isGoal)
    {
        int rows = count > 9 ? 3 : count > 4 ? 2 : 1, done = 0;
        var spots = new Vector2[count];
        for (int row = 0; row < rows; row++)
        {
            int places = (count - done) / (rows - row);
            for (int i = 0; i < places; i++)
            {
                float x = (i - (places - 1) / 2f) * (isGoal ? 128 : 118);
                spots[done++] = new(x, (isGoal ? -20 : 74) - row * 62 - MathF.Abs(x) * 0.06f + (rows == 1 ? -30 : 0));
            }
        }
        return spots;
    }

    void Plan()
    {
        if (!news.IsStep) return;
        int to = news.From + 1, shown = Race.ShownAt(Math.Min(to, Race.Steps));
        bool isStart = news.From == 0;
        float drowns = isStart ? Gap * racers.Count + 0.6f : Sinks;
        due.Add((0, () => SoundManager.Instance.PlaySound($"{Look.Hops(to, shown)}.mp3")));
        if (!news.HasFallen) due.Add((FirstHop + Racer.Flight, () =>
        {
            levelText.Text = $"{to}/{Race.Steps}";
            level.Pulse();
            SoundManager.Instance.PlaySound("race_cheer.mp3");
            Answer(isGlad: true);
        }));
        if (racers.Exists(static racer => racer.Falls)) due.Add((drowns, () =>
        {
            SoundManager.Instance.PlaySound($"{(isStart || news.HasFallen ? Look.Drowns : Look.Sinks)}.mp3");
            if (!news.HasFallen) return;
            Answer(isGlad: false);
            SoundManager.Instance.PlaySound("race_groan.mp3");
        }));
        int before = Race.LeftAt(news.From, isPastBoat: true), after = Race.LeftAt(Math.Min(to, Race.Steps));
        due.Add((drowns + 0.2f, () =>
        {
            SoundManager.Instance.PlaySound("appear_2.mp3");
            Front.Count(before, after, 0.5f, count => Left = (int)MathF.Round(count));
        }));
        int plunge = 0;
        foreach (var racer in racers.Where(static racer => racer.Falls))
        {
            racer.Begins = drowns + (isStart ? 0.08f * plunge : 0);
            racer.To = new((plunge % 2 == 0 ? -1 : 1) * (150 + 60 * plunge), 250 - 14 * plunge);
            plunge++;
            due.Add((racer.Begins + (isStart ? Racer.Flight : 0.3f), () => Splash(racer)));
        }
    }

    void Splash(Racer racer)
    {
        var at = racer.Body.Offset;
        float size = racer.Body.Scale.X;
        var splash = new Image { Sprite = Things.LargePortrait(Look.Splash), Size = new(racer.IsOwn ? 340 : 260), Offset = at + new Vector2(0, 56 * size) };
        Front.Add(new Image(Bits.Glow) { Tint = Look.Light, Size = new Vector2(400, 230) * size, Offset = at }).FadeTo(0, 1.2f);
        Front.Add(splash);
        new Sequence().Append(splash.ScaleTo(size, 0.18f, Ease.OutBack).From(0.2f))
            .Append(splash.ScaleTo(new Vector3(size * 1.1f, 0, 1), 0.6f, Ease.InQuad)).Then(() => splash.Active = false);
    }

    // Animation

    /// <summary>Plays the animation, which starts when the page becomes visible.</summary>
    protected override void OnUpdate()
    {
        if (Host.Current.Arrivals.Holds(this)) return;
        if (time < 60) time += Host.Current.Clock.Delta * speed;
        Show();
        // If the round ends while the page is open, show its end. Otherwise the player could start a level that doesn't count, or miss the
        // reward in the boat.
        if (IsAcitive() && !IsEnd && (act == Act.Offers || isVisit && act == Act.Rests) && Race.RoundLeft < 1) Race.TellEnd();
    }

    void Show()
    {
        for (int i = 0; i < due.Count; i++)
        {
            if (due[i].At > time) continue;
            var what = due[i].What;
            due.RemoveAt(i--);
            what();
        }
        bool goesOn = news is { IsStep: true, HasFallen: false };
        float gone = goesOn ? Math.Clamp((time - GoesOn) / Going, 0, 1) : 0;
        if (gone < 1 || camera != news.From + 1 || !IsOver)
        {
            camera = news.From + Ease.InOutSine.At(gone);
            See(camera);
            if (goesOn) Pass(gone);
        }
        // The stone behind the racers sinks, together with those who drop out.
        float sunk = news is { IsStep: true, From: > 0 } ? Math.Clamp((time - Sinks) / Sinking, 0, 1) : 0;
        if (sunk > 0 && (news.HasFallen || racers.Exists(static racer => racer.Falls) || goesOn)) StoneOf(news.From)?.Sink(sunk);
        foreach (var racer in racers) Show(racer, sunk);
        if (IsOver || !news.IsStep) return;
        // A victory or a boat has to wait until the camera has reached the new stone. Without them, the player can go on earlier.
        bool waits = Race.Record.CurProcess >= Race.Steps || Race.ShareAt(news.To).Count > 0;
        if (time > (goesOn ? GoesOn + (waits ? Going : 0) : Sinks + 1)) End();
    }

    void Show(Racer racer, float sunk)
    {
        float since = time - racer.Begins, flight = news.IsStep ? Math.Clamp(since / Racer.Flight, 0, 1) : 0;
        bool plunges = racer.Falls && news.From == 0;
        var body = racer.Body;
        if (racer.Boards is { } boards && time > boards)
        {
            Board(racer, MathF.Min((time - boards) / Racer.Flight, 1));
            return;
        }
        var (here, size) = TopOf(news.From, camera);
        here += racer.From * size;
        if (racer.Falls && !plunges || flight <= 0)
        {
            (body.Offset, body.Scale) = (here, new(size));
            if (racer.Falls && sunk > 0)
            {
                body.Pose = Leap.Falls;
                body.Sink(sunk * 1.3f);
            }
            else
            {
                // Racers crouch before a leap, and now and then hop on the spot.
                float ready = news.IsStep && since > -0.16f ? (since + 0.16f) / 0.16f : 0;
                body.Pose = Leap.Stands;
                body.Move(Idle(racer), 0, 1 - 0.2f * ready);
            }
            return;
        }
        var (there, far) = plunges ? TopOf(news.From, camera) : TopOf(news.From + 1, camera);
        there += racer.To * far;
        float large = float.Lerp(size, far, flight);
        (body.Offset, body.Scale) = (Vector2.Lerp(here, there, flight), new(large));
        if (flight < 1)
        {
            body.Pose = plunges ? Leap.Falls : Leap.Flies;
            float high = racer.IsOwn ? 330 : 250;
            body.Move(
                up: 4 * high * flight * (1 - flight),
                lean: (there.X < here.X ? 14 : -14) * MathF.Sin(flight * MathF.PI),
                stretch: 1 + 0.16f * MathF.Cos(flight * MathF.PI));
        }
        else if (plunges) body.Sink(Math.Clamp((since - Racer.Flight) / 0.9f, 0, 1.2f));
        else Land(racer, since - Racer.Flight);
    }

    /// <summary>Animates a landing, followed by hops of joy until the page rests.</summary>
    void Land(Racer racer, float landed)
    {
        float up = landed <= 0.3f ? 0
            : IsOver && act != Act.Celebrates ? Idle(racer)
            : MathF.Abs(MathF.Sin((landed - 0.3f) * (6 + racer.Number % 3))) * (racer.IsOwn ? 56 : 34);
        float swings = MathF.Exp(-7 * landed) * MathF.Cos(20 * landed);
        racer.Body.Pose = landed < 0.3f ? Leap.Stands : Leap.Cheers;
        racer.Body.Move(up, 0, 1 - 0.3f * swings);
    }

    float Idle(Racer racer)
    {
        float phase = (time * 0.31f + racer.Number * 0.37f) % 1;
        return phase is > 0 and < 0.12f ? 34 * MathF.Sin(phase / 0.12f * MathF.PI) : 0;
    }

    // After the step

    void End()
    {
        act = Act.Rests;
        speed = 1;
        if (news.HasFallen) Say(Look.Fell);
        else if (Race.Record.CurProcess >= Race.Steps) Celebrate();
        else if (news.IsStep && Race.ShareAt(news.To) is { Count: > 0 } share) Offer(share);
        else
        {
            if (StoneOf(news.To) is { } stone) stone.IsTaken = true;
            Say(IsEnd ? "ID33816" : news.IsStep ? Look.Moved : Look.Steps);
            Await(isVisit && !IsEnd ? "ID769" : "ID54");
            return;
        }
        Await(act == Act.Offers && IsEnd ? "ID11" : "ID54");
    }

    void Await(string wordId)
    {
        next.Text.SetKeyId(wordId);
        next.Active = true;
        next.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    void Say(string textId, params object[] args)
    {
        var bubble = new Image(Skins.Bubble)
        {
            Size = new(640, 150), Offset = new(176, 366),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Left, Offset = new(-12, 0), Angles = new(0, 0, -90) },
                new TextI18N(textId, Lettering.Reading with { Size = 44 }, args) { Inset = new(34, 10, 34, 20) },
            ],
        };
        Words.Add(bubble);
        bubble.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f);
    }

    /// <summary>Celebrates the victory and shows the player's share of the pot.</summary>
    void Celebrate()
    {
        int winners = Race.LeftAt(Race.Steps), share = RacePlan.ShareOf(Race.Pot, Race.Record.SubPlayer);
        act = Act.Celebrates;
        SoundManager.Instance.PlaySound("hundredPoople.mp3");
        SoundManager.Instance.PlaySound("common_reward.mp3");
        Front.Add(new RectNode { Offset = new(0, 1000), Components = [new Particles(Bursts.Confetti)] });
        Front.Add(new RectNode { Offset = Pot.Offset, Components = [new Particles(Bursts.Popper)] });
        HasCoinsAbove = true;
        Title.GetBelow<TextI18N>().First().SetKeyId("ID1091");
        Title.Pulse();
        Front.Count(share / 10, share, 1, count => Coins = (int)MathF.Round(count));
        if (winners > 1) Say("ID805", winners - 1);
    }

    void Touched()
    {
        if (!IsOver) speed = Hurry;
        else if (!isVisit && (act is Act.Rests or Act.Celebrates)) OnCloseClick();
    }

    void OnNext()
    {
        if (act == Act.Offers && !IsEnd) LetSail();
        else if (isVisit && !IsEnd && act == Act.Rests && Race.Record.IsRacing) PlayOn();
        else OnCloseClick();
    }

    /// <summary>
    /// Closes the page. While a step is playing, only speeds it up instead. If a boat still offers its reward after the end of the round,
    /// the player takes the reward first.
    /// </summary>
    public override void OnCloseClick()
    {
        if (act == Act.Offers && IsEnd) SailHome();
        else if (IsOver && act != Act.Sails) Close();
        else speed = Hurry;
    }

    protected override void OnExit()
    {
        next.Offset = new(0, 150);
        if (IsOver) Race.SeeAll();
    }

    sealed class Racer(Leaper body, Vector2 from, int number)
    {
        public const float Flight = 0.5f;

        public Leaper Body => body;

        public int Number => number;

        /// <summary>The racer's positions before and after the step, relative to the middle of the stone.</summary>
        public Vector2 From => from;
        public Vector2 To { get; set; }

        public float Begins { get; set; }

        /// <summary>When the racer hops into the boat, null for never, and the seat in it.</summary>
        public float? Boards { get; set; }
        public Vector2 Seat { get; set; }

        public bool Falls { get; init; }

        public bool IsOwn { get; init; }
    }
}
