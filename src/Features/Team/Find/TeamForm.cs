using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The settings of a team: its logo, its name, its description and who can join. Used to create a team and to edit the player's own.
/// </summary>
sealed class TeamForm : RectNode
{
    public const float FormHeight = 900;

    const int MaxNameLength = 14, MaxDescriptionLength = 48;

    /// <summary>The text ID of the message that descriptions and chat messages can't contain slashes.</summary>
    internal const string NoSlashes = "ID33800";

    const string NameCaption = "ID30276", AboutUsCaption = "ID30277", RequiredLevelCaption = "ID30278", OpenToAll = "ID462",
        BySearchOnly = "ID463";

    /// <summary>By how much a tap changes the required level.</summary>
    const int LevelStep = 50;

    /// <summary>A new team starts with one of this many logos, chosen at random.</summary>
    const int NewTeamLogoCount = 16;

    readonly TeamLogo teamLogo;
    readonly TextInput descriptionInput;
    readonly TextInput? nameInput;
    readonly Label? nameLabel;
    readonly TextI18N joinMode;
    readonly Label level;
    int league = 1;

    public TeamForm(bool isNew)
    {
        var textStyle = TextStyles.OnPanel with { Size = 46 };
        // The name can't be changed later.
        RectNode name = isNew
            ? nameInput = new TextInput(Skins.WhitePill, textStyle)
            {
                MaxLength = MaxNameLength, Accepts = static character => WritingRules.IsAllowedInName(character) || character == ' ',
            }
            : nameLabel = new Label("", TextStyles.OnScene with { Size = 70 })
            {
                IsPlainText = true, Align = TextAlign.Start, Wrap = false, SmallestSize = 40,
            };
        name.Anchor = Anchor.TopStretch;
        name.Size = new(-330, 120);
        name.Offset = new(160, isNew ? -190 : -130);
        Children =
        [
            new GameButton(Skins.BlueCard, () => UILaborIconReplace.OnShow(Logo, league, ShowLogo))
            {
                Anchor = Anchor.TopLeft, Size = new(270, 280), Offset = new(140, -140),
                Children =
                [
                    teamLogo = new TeamLogo { Size = new(220), Offset = new(0, 4) },
                    new Image { Sprite = Things.SpriteOf("pencil"), Anchor = Anchor.BottomRight, Size = new(96), Offset = new(-24, 34) },
                ],
            },
            new TextI18N(NameCaption, textStyle)
            {
                Anchor = Anchor.TopStretch, Size = new(-330, 60), Offset = new(170, -90), Align = TextAlign.Start, Wrap = false, Active = isNew,
            },
            name,
            CreateCaption(AboutUsCaption, y: -330),
            descriptionInput = new TextInput(Skins.WhitePill, textStyle with { Size = 38 })
            {
                Anchor = Anchor.TopStretch, Size = new(0, 120), Offset = new(0, -428),
                MaxLength = MaxDescriptionLength, Accepts = WritingRules.IsAllowedInText,
            },
            new GameButton(Skins.BlueButton, ToggleJoinMode)
            {
                Anchor = Anchor.TopStretch, Size = new(0, 130), Offset = new(0, -584),
                Children =
                [
                    joinMode = new TextI18N(JoinModeTextId(isOpenToAll: true), TextStyles.OnBlue with { Size = 54 })
                    {
                        Inset = new(40, 8, 40, 20), Wrap = false,
                    },
                ],
            },
            CreateCaption(RequiredLevelCaption, y: -700),
            CreateStepButton("−", change: -LevelStep, Anchor.TopLeft, x: 80),
            level = new Label("", textStyle with { Size = 68, Weight = TextWeight.Black })
            {
                IsCounter = true, Anchor = Anchor.Top, Size = new(300, 90), Offset = new(0, -806),
            },
            CreateStepButton("+", change: LevelStep, Anchor.TopRight, x: -80),
        ];

        nameInput?.CharacterRefused += static () => UIToast.OnShow(I18N.GetText(TextId.LettersAndDigitsOnly));
        descriptionInput.CharacterRefused += static () => UIToast.OnShow(I18N.GetText(NoSlashes));

        TextI18N CreateCaption(string textId, float y) => new(textId, textStyle)
        {
            Anchor = Anchor.TopStretch, Size = new(-20, 60), Offset = new(0, y), Align = TextAlign.Start, Wrap = false,
        };

        GameButton CreateStepButton(string text, int change, Anchor side, float x) => new(Skins.OrangeButton, () => ChangeRequiredLevel(change))
        {
            Anchor = side, Size = new(160, 120), Offset = new(x, -806),
            Children = [new Label(text, TextStyles.OnOrange with { Size = 84 }) { Offset = new(0, 10) }],
        };
    }

    /// <summary>The ID of the team's logo.</summary>
    public string Logo { get; private set; } = "";

    public string TeamName => nameInput?.Text ?? "";

    public string Description => descriptionInput.Text;

    /// <summary>Whether the team is recommended to other players. Otherwise they can only find it by its name.</summary>
    public bool IsOpenToAll { get; private set; }

    public int RequiredLevel { get; private set; }

    /// <summary>Resets the form for a new team.</summary>
    public void Reset() => Show(new()
    {
        Logo = $"ui_gh_gicon_{Host.Current.EffectsRandom.Next(NewTeamLogoCount) + 1}", League = 1, Type = (int)GuildJoinModle.Public,
    });

    public void Show(TeamData team)
    {
        league = TeamLeagueModel.LeagueOf(team);
        ShowLogo(team.Logo ?? "");
        nameInput?.Text = team.Name ?? "";
        nameLabel?.Text = team.Name ?? "";
        descriptionInput.Text = team.Desc ?? "";
        SetJoinMode(isOpenToAll: team.Type == (int)GuildJoinModle.Public);
        RequiredLevel = team.RequiredLevel;
        level.Text = $"{RequiredLevel}";
    }

    void ShowLogo(string logo)
    {
        Logo = logo;
        teamLogo.Show(logo, league);
    }

    void ToggleJoinMode() => SetJoinMode(!IsOpenToAll);

    void SetJoinMode(bool isOpenToAll)
    {
        IsOpenToAll = isOpenToAll;
        joinMode.SetText(JoinModeTextId(isOpenToAll));
    }

    /// <summary>Returns the text ID of "Open to all" or "By search only".</summary>
    internal static string JoinModeTextId(bool isOpenToAll) => isOpenToAll ? OpenToAll : BySearchOnly;

    void ChangeRequiredLevel(int change)
    {
        const string noHigherThanOwnLevel = "ID966";
        int newLevel = Math.Max(RequiredLevel + change, 0);
        // A former leader may have required a higher level than the player's. It can still be lowered step by step.
        if (change > 0 && newLevel > UserModel.Instance.CurLevel)
        {
            UIToast.OnShow(I18N.GetText(noHigherThanOwnLevel));
            return;
        }
        RequiredLevel = newLevel;
        level.Text = $"{newLevel}";
    }
}
