namespace Tumbletray.Game;

/// <summary>The look and the texts of the fishing event, and its button in the hall.</summary>
public sealed partial class FishModel : IHallButton, ITesterCommands
{
    internal const string Kilograms = "ID36038";

    static HubTheme Theme => new(PageSceneryName: "fishing", PopUpSceneName: "pond", Colour: 0x2FA4CF, TitleId: TextId.FishingContest)
    {
        CharacterPicture = "judge_bored", HappyCharacterPicture = "judge_amazed",
        Currencies = [ItemType.FishPoint, ItemType.Bait],
        AlbumTitleId = "ID36010", // Fish Album
        TasksTextId = "ID36011", // Do tasks, earn bait!
        NameIdOfSet = static area => Tables.GetAreaConfigByID(area)?.AreaName ?? "",
        RarityOf = static itemLevel => itemLevel switch { 1 => Rarity.Rare, 2 => Rarity.Epic, _ => Rarity.Legendary },
        ScoreText = static score => FormatWeight(score / 100f), ScorePicture = "catch",
        LeaderboardHelp =
        [
            ("pond", "catch", "ID36030"), // Every kilogram you catch counts.
            ("pond", "cup_gold", "ID36031"), // The heavier your catch, the higher your rank!
            ("pond", "mail", "ID36032"), // When the event ends, your prize comes by mail.
        ],
        NameIdOfPack = static pack => pack switch
        {
            { HasOwnName: true } => "ID1448", // Rod Pack
            { IsPerRound: true } => "ID1447", // Angler’s Pack {0}
            _ => "ID1446", // Fishing Gift {0}
        },
    };

    /// <summary>Formats a weight. From 1000 kilograms on, it has no decimals.</summary>
    public static string FormatWeight(float weight) =>
        I18N.Format(Kilograms, weight < 1000 ? I18N.FormatNumber(weight, "0.00") : I18N.FormatNumber((long)MathF.Round(weight)));

    protected override RedDotType? RedDot => RedDotType.Fishing;

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 60, "catch", () => UIFishView.OnShow())
    {
        SceneryToPreload = "fishing",
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        Badge = () => Data.Bait > 0 ? $"{Data.Bait}" : null,
        RedDot = RedDotType.Fishing,
    };

    protected override void OpenPage(Action? onClosed) => UIFishView.OnShow(onClosed);

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Bait", 10, bait => UserModel.Instance.AddCurrency(bait, ItemType.Bait, ChangeReason.GM)) { Picture = "bait" },
        new("Points", 5000, points => UserModel.Instance.AddCurrency(points, ItemType.FishPoint, ChangeReason.GM)) { Picture = "fishpoint" },
        new("Kilograms", 10, kilograms =>
        {
            Data.TotalWeight += kilograms;
            SaveData();
            Hub.Leaderboard.SendScore();
        }),
        new("Catch every fish", () => Hub.Album.Add(Hub.Album.Sets.Values.SelectMany(static set => set).Select(static fish => fish.ID))),
        new("The frame", () => UserModel.Instance.AddCurrency(1, ItemType.PictureFrame, ChangeReason.GM)),
        new("Show the guide again", () => Data.IsShowGuide = false),
        new("Begin a new round", BeginRound),
        new("Go fishing", () => UIFishView.OnShow()),
    ];
}
