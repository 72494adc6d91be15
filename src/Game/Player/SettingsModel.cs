namespace Tumbletray.Game;

/// <summary>The saved settings.</summary>
public class SetData
{
    /// <summary>Whether the screen may shake.</summary>
    public bool IsShake { get; set; } = true;
    public bool IsMusic { get; set; } = true;
    public bool IsSound { get; set; } = true;
    /// <summary>Not used at present.</summary>
    public string playerId { get; set; } = "";
    /// <summary>The name that the player has chosen. Not read at present: the game shows <see cref="User.userName"/>.</summary>
    public string NameStr { get; set; } = "";

    /// <summary>Whether the game may send desktop notifications.</summary>
    public bool IsIntroduce { get; set; } = true;

    /// <summary>Whether the player has chosen a name.</summary>
    public bool IsSetNickName { get; set; }

    /// <summary>Whether the player has seen the dialog for the name.</summary>
    public bool IsOpenSetName { get; set; }
}

/// <summary>The player's settings.</summary>
public sealed class SetModel : BaseModel<SetModel, SetData>, IHallSteps, IHallPopUps // alias SettingsModel
{
    const string LanguageKey = "LanguageKeyLanguage";

    public static LanguageType GameLanguage
    {
        get
        {
            var saved = (LanguageType)Host.Current.Store.GetInt(LanguageKey, (int)LanguageType.En);
            // A newer version of the game may have saved a language that this one doesn't have.
            return Enum.IsDefined(saved) ? saved : I18N.DeviceLanguage;
        }
        set
        {
            Host.Current.Store.SetInt(LanguageKey, (int)value);
            I18N.Language = value;
        }
    }

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.Setting,
            static () => !UserModel.Instance.IsVersionOpenSetting && UpdateVersionData.IsNewerVersionOut);
    }

    public bool IsSoundOn() => Data.IsSound;

    public bool IsMusicOn() => Data.IsMusic;

    public bool IsShakeOn() => Data.IsShake;

    /// <summary>Whether the game may send desktop notifications.</summary>
    public bool AreNotificationsOn() => Data.IsIntroduce;

    /// <summary>
    /// Whether the tutorial is asking the player to choose a name. The player's picture in the hall then leads to that dialog.
    /// </summary>
    public bool IsGuidingSetName { get; set; }

    public void MarkNameDialogAsSeen()
    {
        Data.IsOpenSetName = true;
        SaveData();
    }

    public void ChangePlayerName(string name)
    {
        Data.NameStr = name;
        Data.IsSetNickName = true;
        SaveData();
        UserModel.Instance.Name = name;
        EventGlobal.DispatchEvent(EventEnum.UpdateUserName);
    }

    /// <summary>Mutes what the player has switched off. Called before the first sound.</summary>
    public void ApplySoundSettings()
    {
        SoundManager.Instance.MusicPlay = Data.IsMusic;
        SoundManager.Instance.SoundPlay = Data.IsSound;
    }

    public void ChangeSound()
    {
        Data.IsSound = SoundManager.Instance.SoundPlay = !Data.IsSound;
        SaveData();
    }

    public void ChangeMusic()
    {
        Data.IsMusic = SoundManager.Instance.MusicPlay = !Data.IsMusic;
        SaveData();
    }

    public void ChangeShake()
    {
        Data.IsShake = !Data.IsShake;
        SaveData();
    }

    public void ChangeNotifications()
    {
        Data.IsIntroduce = !Data.IsIntroduce;
        SaveData();
    }

    // In the hall

    public IEnumerable<HallPopUp> HallPopUps => [new("new_version", next => UIVersionUpdateView.OnShow(next))];

    /// <summary>Shows a gift if the game has been updated.</summary>
    public void AddSteps(HallPhase phase, AsyncQueue queue)
    {
        var history = PlayerHistory.Instance;
        if (phase != HallPhase.Rewards || history.UpdateVersion == GameVersion.Text) return;
        bool isUpdate = Version.TryParse(history.UpdateVersion, out var lastVersion) && lastVersion < Version.Parse(GameVersion.Text);
        // New players get no gift, and neither do players who have gone back to an older version.
        if (!isUpdate) history.UpdateVersion = GameVersion.Text;
        else
            queue.Add(next =>
            {
                history.UpdateVersion = GameVersion.Text;
                UIUpdateNoticeRewardView.OnShow(next);
            });
    }

    [Obsolete("Use ChangeNotifications")] public void ChangeIntroduce() => ChangeNotifications();
    [Obsolete("Use MarkNameDialogAsSeen")] public void OpenNickName() => MarkNameDialogAsSeen();
    [Obsolete("Use AreNotificationsOn")] public bool IsIntroduce() => AreNotificationsOn();
}
