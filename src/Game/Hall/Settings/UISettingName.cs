namespace Tumbletray.Game;

/// <summary>The player chooses a name. The first time there is no way around it; later the name can stay as it is.</summary>
public sealed class UISettingName : UIEffectPanel
{
    const int Shortest = 3, Longest = 13;

    readonly TextInput inputField;
    readonly ButtonAnimation closeBtn;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UISettingName>(closed: closed);

    public UISettingName()
    {
        PopUpPanel panel;
        Children =
        [
            PopUpBk(),
            PopUp = panel = new PopUpPanel("ID30241", OnCloseClick)
            {
                Size = new(880, 890), Offset = new(0, 160),
                Content =
                [
                    new FrameCom(isOwn: true) { Anchor = Anchor.Top, Offset = new(0, -136), Size = new(240) },
                    inputField = new TextInput(Skins.Dot, Lettering.Reading with { Size = 60 }) { Offset = new(0, 0), Size = new(640, 130), Limit = Longest },
                    SureBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30207", OnSureBtnClick) { Anchor = Anchor.Bottom, Offset = new(0, 110) },
                ],
            },
        ];
        closeBtn = panel.CloseBtn!;
        inputField.Submitted += _ => OnSureBtnClick();
    }

    internal Button SureBtn { get; }

    internal TextInput Input => inputField;

    protected override void Refresh()
    {
        var settings = SetModel.Instance;
        settings.OpenNickName();
        inputField.Text = settings.Data.IsSetNickName ? UserModel.Instance.username : "";
        closeBtn.Active = settings.Data.IsSetNickName;
        inputField.Focus();
    }

    void OnSureBtnClick()
    {
        string name = inputField.Text;
        if (TeamController.Instance.HasForbidenWord(name)) UITipView.OnShow(I18N.GetText("ID62"));
        else if (name.Length is < Shortest or > Longest) UITipView.OnShow(I18N.GetText("ID855"));
        else if (!name.All(char.IsAsciiLetterOrDigit)) UITipView.OnShow(I18N.GetText("ID899"));
        else
        {
            SetModel.Instance.ChangePlayerName(name);
            Close();
        }
    }

    [PictureScene("name")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
