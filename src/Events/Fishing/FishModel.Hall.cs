namespace Tumbletray.Game;

/// <summary>What players see of the fishing event in the hall.</summary>
public sealed partial class FishModel : IHallButton, ITesterCommands
{
    protected override RedDotType? RedDot => RedDotType.Fishing;

    HallButton IHallButton.HallButton => new(HallSide.Right, SortOrder: 60, "catch", () => UIFishView.OnShow())
    {
        SceneryToPreload = "fishing",
        IsShown = IsShowIcon,
        SecondsLeft = () => RoundSecondsLeft,
        Badge = () => Data.BaitNum > 0 ? $"{Data.BaitNum}" : null,
        RedDot = RedDotType.Fishing,
    };

    protected override void OpenPage(Action? onClosed) => UIFishView.OnShow(onClosed);

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Bait", 10, bait => UserModel.Instance.OnAddCurrency(bait, RewardType.RewardType_FishBait, ResChangeType.GM)) { Picture = "bait" },
        new("Points", 5000, points => UserModel.Instance.OnAddCurrency(points, RewardType.RewardType_FishPoint, ResChangeType.GM)) { Picture = "fishpoint" },
        new("Kilograms", 10, kilograms =>
        {
            Data.TotalWidgh += kilograms;
            SaveData();
            Hub.Leaderboard.SendScore();
        }),
        new("Catch every fish", () => Hub.Album.Add(Hub.Album.Sets.Values.SelectMany(static set => set).Select(static fish => fish.ID))),
        new("The frame", () => UserModel.Instance.OnAddCurrency(1, RewardType.RewardType_FishFrame, ResChangeType.GM)),
        new("Show the guide again", () => Data.IsShowGuide = false),
        new("Begin a new round", BeginRound),
        new("Go fishing", () => UIFishView.OnShow()),
    ];
}
