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
public sealed class SetModel : BaseModel<SetModel, SetData>
{
    const string LanguageKey = "LanguageKeyLanguage";

    public static LanguageType GameLanguage
    {
        // A later version may speak more languages than this one.
        get => (LanguageType)Host.Current.Store.GetInt(LanguageKey, (int)LanguageType.En) is var saved && Enum.IsDefined(saved) ? saved : I18N.DeviceLanguage;
        set
        {
            Host.Current.Store.SetInt(LanguageKey, (int)value);
            I18N.Language = value;
        }
    }

    public bool IsSoundOn() => Data.IsSound;

    public bool IsMusicOn() => Data.IsMusic;

    public bool IsShakeOn() => Data.IsShake;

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
}
