namespace Tumbletray.Game;

/// <summary>
/// The place where levels are played, one attempt after another. The board stays. Almost everything else belongs to a
/// <see cref="RunningLevel"/>, of which each attempt gets a new one.
/// </summary>
sealed class LevelStage : Node
{
    public LevelStage() : base("GameFence")
    {
        // Nobody sees or updates the board while the player is in the hall.
        Active = false;
        Add(Board);
    }

    public static LevelStage Instance => Host.Current.Service<LevelStage>(static stage =>
    {
        Host.Current.World.Add(stage);
        Host.Current.Input.KeepsWindowOpen = LeaveView.TryAskBeforeClosing;
        stage.Level = stage.CreateLevel();
    });

    public Board Board { get; } = new();

    /// <summary>The current attempt. In the hall, this is one that hasn't begun.</summary>
    public RunningLevel Level { get; private set; } = null!;

    /// <summary>The boosters for the start of a level, already paid for. If its board doesn't load, the next level gets them.</summary>
    public IReadOnlyList<BoosterType> StartBoosters { get; set; } = [];

    /// <summary>Removes the current attempt with everything in it, and returns a new one that hasn't begun.</summary>
    public RunningLevel ReplaceLevel()
    {
        Level.Remove();
        return Level = CreateLevel();
    }

    RunningLevel CreateLevel()
    {
        var level = new RunningLevel(Board);
        Add(new Node("GameItems") { Components = [level, new SelectController(level)] });
        return level;
    }

    protected override void OnCreated() => GameController.Instance.ObjectCamera = Board.ObjectCamera;
}
