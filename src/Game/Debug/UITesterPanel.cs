/*
 * Gathers testers' commands into groups and runs the one that is picked. Refresh collects the
 * groups from a fixed list and from the participants; ShowCommands then derives the shown commands
 * from the search or, without one, from the selected group. Both lists fill their rows by index
 * from these arrays, so a change to the search or the selection has to end in ShowCommands. Taps
 * and the Enter key lead to Run, which reports a failure and closes the panel if the command
 * opened a view. The store remembers the selected group for the next opening.
 */
using System.Text.RegularExpressions;

namespace Tumbletray.Game;

/// <summary>
/// The testers' panel. It lists the commands of all features (<see cref="ITesterCommands"/>) in groups, and has a search. Games for
/// players don't have this panel.
/// </summary>
public sealed partial class UIGMView : UIPanel // alias UITesterPanel
{
    const string SelectedGroupKey = "TestersLast";

    readonly TextInput search;
    readonly Label status;
    readonly ListView<GroupCell> groupList;
    readonly ListView<CommandRow> commandList;
    (string Name, TesterCommand[] Commands)[] groups = [];
    /// <summary>
    /// The rows of commandList are indexes into this array, so its length and the list's count must
    /// change together, as they do in ShowCommands.
    /// </summary>
    TesterCommand[] shownCommands = [];
    string selectedGroup = "";

    /// <summary>Above everything else, including tutorials.</summary>
    public override UILayer UILayer => UILayer.Tips;

    /// <summary>
    /// Does nothing unless the host is a tester's, so Toggle needs no check of its own.
    /// </summary>
    public static void OnShow()
    {
        if (Host.Current.IsTester) UIManager.Instance.Show<UITesterPanel>();
    }

    public static void OnClose() => UIManager.Instance.Hide<UITesterPanel>();

    /// <summary>If the hall is open, closes the panel and lets the hall show what a command has changed.</summary>
    internal static void ShowChangesInHall()
    {
        // During a level the panel stays open and nothing is refreshed.
        if (!GameController.Instance.IsInHall) return;
        OnClose();
        HallHome.Instance?.ShowNews();
    }

    /// <summary>Returns a readable name: "SkyRaceModel" becomes "Sky Race".</summary>
    internal static string NameOf(Type type) => WordStart().Replace(type.Name.Replace("Model", ""), " ").Trim();

    public UIGMView()
    {
        search = new TextInput(Skins.Slot, TextStyles.OnPanel with { Size = 44 })
        {
            Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(-190, 100), Offset = new(-70, -30),
        };
        search.Add(new Image { Sprite = Things.SpriteOf("magnifier"), Anchor = Anchor.Right, Size = new(80), Offset = new(-56, 0) });
        search.Changed += _ => ShowCommands();
        // Enter runs the first command shown, with its default number. If nothing matches, Run
        // gets null and returns.
        search.Submitted += _ => Run(shownCommands.FirstOrDefault());
        Children =
        [
            new ColourRect(Colour.Black.Fade(0.6f)) { Touchable = true },
            new Image(Skins.Panel)
            {
                Inset = new(20, 40, 20, 20), Touchable = true,
                Children =
                [
                    search,
                    new CrossButton(OnCloseClick, crossSize: 66) { Size = new(110, 112), Offset = new(-80, -82) },
                    status = new Label("", TextStyles.OnPanel with { Size = 34 })
                    {
                        IsPlainText = true, Anchor = Anchor.TopStretch, Size = new(-70, 50), Offset = new(0, -170), Wrap = false, SmallestSize = 24,
                    },
                    groupList = new ListView<GroupCell>(createRow: _ => new(), fillRow: ShowGroup)
                    {
                        Anchor = Anchor.LeftStretch, Pivot = new(0, 0.5f), Size = new(300, -250), Offset = new(26, -90), RowHeight = 92, Gap = 12, Margin = 6,
                    },
                    commandList = new ListView<CommandRow>(createRow: _ => new(), fillRow: (row, i) => row.Show(shownCommands[i], Run))
                    {
                        Inset = new(340, 210, 26, 40), RowHeight = 108, Gap = 10, Margin = 6,
                    },
                ],
            },
        ];
        this.EachSecond(UpdateStatus);
        this.PauseLevelWhileActive();
    }

    /// <summary>
    /// While something is typed no group is highlighted, because a search goes through all groups.
    /// </summary>
    void ShowGroup(GroupCell cell, int i) => cell.Show(groups[i].Name, isChosen: groups[i].Name == selectedGroup && search.Text == "", () => SelectGroup(i));

    void UpdateStatus() =>
        status.Text = $"{GameTime.UtcNow:ddd yyyy-MM-dd HH:mm:ss} UTC, {GameTime.Now:ddd HH:mm} here     Level {UserModel.Instance.CurLevel}";

    /// <summary>
    /// Order matters here: ShowCommands needs the groups and a selected name that exists among
    /// them. For an unknown name its Array.Find would return an empty tuple without commands.
    /// </summary>
    protected override void Refresh()
    {
        ITesterCommands[] general =
        [
            new ClockCommands(), new LevelCommands(), new ItemCommands(), new RewardCommands(),
            new MailCommands(), new OccasionCommands(), new FeelCommands(), TestedEvents.Instance,
        ];
        // Features that give the same group name are merged, in the order in which the names first
        // occur. A participant can thus add commands to a general group such as "Items".
        groups =
        [
            .. general.Concat(Participants.All<ITesterCommands>())
                .GroupBy(static feature => feature.TesterGroup).Select(static group => (group.Key, Commands(group))),
        ];
        selectedGroup = Host.Current.Store.GetString(SelectedGroupKey);
        // The stored name may match no group, for example before any was selected. The first group
        // then steps in; there is one, because the general list isn't empty.
        if (!Array.Exists(groups, group => group.Name == selectedGroup)) selectedGroup = groups[0].Name;
        search.Text = "";
        groupList.Count = groups.Length;
        ShowCommands();
        search.Focus();
    }

    static TesterCommand[] Commands(IEnumerable<ITesterCommands> features)
    {
        List<TesterCommand> commands = [];
        // Each feature is guarded separately, so one that throws while listing its commands
        // doesn't take those of the others with it.
        foreach (var feature in features) Guarded.Run("testers", () => commands.AddRange(feature.TesterCommands));
        return [.. commands];
    }

    void SelectGroup(int group)
    {
        // The search has to be emptied first: ShowCommands prefers it to the selected group, so
        // the tap would otherwise show nothing new.
        search.Text = "";
        selectedGroup = groups[group].Name;
        Host.Current.Store.SetString(SelectedGroupKey, selectedGroup);
        ShowCommands();
    }

    /// <summary>Shows the commands of the selected group, or all commands that contain every word of the search.</summary>
    void ShowCommands()
    {
        string[] words = search.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The group's name is searched too, without regard to case or word order: "open mail"
        // finds "Open the mailbox" in the group "Mail", and a group's name alone finds all its
        // commands.
        shownCommands = words.Length == 0
            ? Array.Find(groups, group => group.Name == selectedGroup).Commands
            : [.. groups.SelectMany(group => group.Commands.Where(command => HasAll($"{group.Name} {command.Name}")))];
        // The highlight depends on both the search and the selection, so the groups are redrawn
        // along with the commands.
        groupList.Refresh();
        commandList.Count = shownCommands.Length;
        commandList.ScrollTo(0);

        bool HasAll(string name) => words.All(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Used by the search, where no number can be typed for the command.
    /// </summary>
    void Run(TesterCommand? command) => Run(command, command?.DefaultNumber ?? 0);

    void Run(TesterCommand? command, int number)
    {
        if (command is null) return;
        // Taken before the command runs, to tell the views it opens from those that were open
        // already, including this panel.
        var before = OpenViews();
        // Stays true unless the command returns normally: an exception skips the line that clears
        // it, and Guarded.Run keeps the exception from reaching the panel.
        bool hasFailed = true;
        Guarded.Run("testers", () =>
        {
            if (command.RunWithNumber is { } runWithNumber) runWithNumber(number);
            else command.Run();
            hasFailed = false;
        });
        if (hasFailed) UIToast.OnShow("That failed, see game.log");
        // If the command has opened a view, the panel must not hide it.
        if (OpenViews().Except(before).Any()) OnClose();
        // The command may have changed the time or the level, and the next regular update could be
        // a second away.
        UpdateStatus();
    }

    /// <summary>
    /// Toasts don't count, or a command that only shows a message, or the message about a failure,
    /// would close the panel.
    /// </summary>
    static UIPanel[] OpenViews() => [.. Host.Current.Screen.Descendants<UIPanel>().Where(static view => view.IsOpen && view is not UIToast)];

    /// <summary>
    /// Matches the empty place between a small letter or digit and a capital, so replacing it
    /// inserts a space and loses no letter. Capitals in a row stay together: "UIHallPanel" becomes
    /// "UIHall Panel".
    /// </summary>
    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex WordStart();

    /// <summary>The button that selects a group.</summary>
    sealed class GroupCell : GameButton
    {
        readonly Label name;

        public GroupCell() => Children =
        [
            name = new Label("", TextStyles.OnBlue with { Size = 36 }) { IsPlainText = true, Inset = new(16, 4, 16, 12), Wrap = false, SmallestSize = 20 },
        ];

        /// <summary>
        /// Sets everything that differs between groups, because the list creates cells and fills
        /// them in separate steps, and a cell may be filled again.
        /// </summary>
        public void Show(string group, bool isChosen, Action onTapped)
        {
            Sprite = isChosen ? Skins.OrangeButton : Skins.BlueButton;
            name.Text = group;
            Tapped = onTapped;
        }
    }

    /// <summary>A command, with an input field if it takes a number.</summary>
    sealed class CommandRow : GameButton
    {
        readonly Label name;
        readonly Image picture;
        readonly TextInput number;

        // Show replaces the empty action.
        public CommandRow() : base(Skins.Row, tapped: () => { }) => Children =
        [
            picture = new Image { Anchor = Anchor.Left, Size = new(76), Offset = new(60, 4) },
            name = new Label("", TextStyles.OnPanel) { IsPlainText = true, Align = TextAlign.Start, SmallestSize = 24 },
            number = new TextInput(Skins.Slot, TextStyles.OnPanel with { Size = 42 })
            {
                // Nine digits reach 999,999,999, which still fits an int. Only digits are
                // accepted, so a typed number is never negative.
                Anchor = Anchor.Right, Size = new(200, 76), Offset = new(-120, 4), Accepts = char.IsAsciiDigit, MaxLength = 9,
            },
        ];

        public void Show(TesterCommand command, Action<TesterCommand, int> run)
        {
            // Both branches matter when a row is filled again: a command without a picture has to
            // hide the one before.
            picture.Active = command.Picture is not null;
            if (command.Picture is { } pictureName) picture.Sprite = Things.SpriteOf(pictureName);
            number.Active = command.RunWithNumber is not null;
            number.Text = $"{command.DefaultNumber}";
            name.Text = command.Name;
            // Leaves 110 for the picture and 240 for the number field, or 30 where there is none.
            // Both Active flags must be set by now.
            name.Inset = new(picture.Active ? 110 : 30, 4, number.Active ? 240 : 30, 12);
            // The field is read at the tap, not when the row is filled. An empty field can't be
            // parsed, so the default number is used.
            Tapped = () => run(command, int.TryParse(number.Text, out int typed) ? typed : command.DefaultNumber);
        }
    }

    /// <summary>Adds the small tab at the edge of the screen that opens the panel.</summary>
    internal static void AddOpenButton() => UIManager.Instance.CanvasOf(UILayer.Tips).Add(new GameButton(Skins.PurpleButton, Toggle)
    {
        Anchor = Anchor.Left, Size = new(96, 84), Offset = new(4, 300), Alpha = 0.8f,
        Children = [new Label("T", TextStyles.OnPurple) { Offset = new(14, 6) }],
    });

    static void Toggle()
    {
        if (UIManager.Instance.IsOpen<UITesterPanel>()) OnClose();
        else OnShow();
    }
}
