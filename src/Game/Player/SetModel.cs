namespace Tumbletray.Game;

public class SetData
{
    public bool IsShake { get; set; } = true;
    public bool IsMusic { get; set; } = true;
    public bool IsSound { get; set; } = true;
    public string playerId { get; set; } = "";
    public string NameStr { get; set; } = "";
    public bool IsIntroduce { get; set; } = true;
    public bool IsSetNickName { get; set; }
    public bool IsOpenSetName { get; set; }
}

/// <summary>What the player has chosen in the settings.</summary>
public sealed class SetModel : BaseModel<SetModel, SetData>, IHallSteps, IHallPopUps
{
    const string LanguageKey = "LanguageKeyLanguage";

    public static LanguageType GameLanguage
    {
        get
        {
            var saved = (LanguageType)Host.Current.Store.GetInt(LanguageKey, (int)LanguageType.En);
            // A later version may speak more languages than this one.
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
        GameController.Instance.ReadDotMgr.Follow(RedDotType.Setting,
            static () => !UserModel.Instance.IsVersionOpenSetting && UpdateVersionData.IsNewerOut);
    }

    public bool IsSoundOn() => Data.IsSound;

    public bool IsMusicOn() => Data.IsMusic;

    public bool IsShakeOn() => Data.IsShake;

    /// <summary>The game may speak up while the player looks elsewhere.</summary>
    public bool IsIntroduce() => Data.IsIntroduce;

    /// <summary>The hall has sent the player to choose a name, and the player's picture leads there.</summary>
    public bool IsGuidingSetName { get; set; }

    /// <summary>The dialog for it has been seen.</summary>
    public void OpenNickName()
    {
        Data.IsOpenSetName = true;
        SaveData();
    }

    /// <param name="action">When the services know it, or can't be reached.</param>
    public void ChangePlayerName(string strName, Action? action = null)
    {
        (Data.NameStr, Data.IsSetNickName) = (strName, true);
        SaveData();
        UserService.Instance.UpUserName(strName, action);
        EventGlobal.DispatchEvent(EventEnum.UpdateUserName);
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

    public void ChangeIntroduce()
    {
        Data.IsIntroduce = !Data.IsIntroduce;
        SaveData();
    }

    // In the hall

    public IEnumerable<HallPopUp> HallPopUps => [new("new_version", next => UIVersionUpdateView.OnShow(next))];

    /// <summary>Who has updated the game finds a gift.</summary>
    public void AddSteps(HallPhase phase, AsyncQueue queue)
    {
        var flags = CommonModel.Instance;
        if (phase != HallPhase.Earned || flags.UpdateVersion == GameVersion.Text) return;
        bool isUpdate = Version.TryParse(flags.UpdateVersion, out var last) && last < Version.Parse(GameVersion.Text);
        if (!isUpdate) flags.UpdateVersion = GameVersion.Text;
        else
            queue.push(next =>
            {
                flags.UpdateVersion = GameVersion.Text;
                UIUpdateNoticeRewardView.OnShow(next);
            });
    }
}
