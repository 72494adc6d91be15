/*
 * Holds the two pop-ups that follow a completed home: one offers the next home, the other says
 * that all are complete. The first fills in its picture at once and its name when the area tables
 * have loaded, then its button closes it and asks HomeModel for the next area. The second has
 * fixed content, and its button leads to the list of homes. Each has a scene that skips the game's
 * start and opens it.
 */
namespace Tumbletray.Game;

/// <summary>A home is complete: the next one waits, and the player can move in at once.</summary>
public sealed class UIAreaUnlockView : UIEffectPanel
{
    readonly Image picture;
    readonly TextI18N name;

    internal TextButton UnlockBtn { get; }

    public static void OnShow() => UIManager.Instance.Show<UIAreaUnlockView>();

    public UIAreaUnlockView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID33850", OnCloseClick)
        {
            Size = new(940, 1180),
            Content =
            [
                new Image(Bits.Rays) { Size = new(860), Offset = new(0, 150), Tint = new(1, 0.86f, 0.5f, 0.55f) }.Repeat(Reactions.Turn),
                picture = new Image { Size = new(560), Offset = new(0, 160) },
                name = new TextI18N("ID33850", Lettering.Reading with { Size = 60 }) { Size = new(780, 140), Offset = new(0, -210) },
                UnlockBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID33851", OnClickUnlockBtn) { Anchor = Anchor.Bottom, Size = new(560, 176), Offset = new(0, 120) },
            ],
        },
    ];

    /// <summary>Its name may still be on its way.</summary>
    protected override void Refresh()
    {
        // The next level is capped at the last home, so the picture always has a level to show:
        // with ten homes, level 4 gives 5 and level 10 stays 10.
        int next = Math.Min(HomeModel.Instance.Data.CurHomeLv + 1, HomeModel.LastHome);
        picture.Sprite = Things.LargePortrait(HomeModel.PictureOf(next));
        // Hidden until the tables answer, because the label is built with the title's text and
        // would otherwise show that as the home's name.
        name.Active = false;
        AreaManger.Instance.LoadTables(() =>
        {
            // A level without an entry in the tables leaves the name hidden; the picture and the
            // button stay as they are.
            if (HomeContoller.Instance.GetHomeConfigDBByLevel(next) is not { } home) return;
            name.SetKeyId(home.HomeName);
            name.Active = true;
        });
    }

    void OnClickUnlockBtn()
    {
        Close();
        // The sound belongs to a successful move, so it plays only when NextArea returns true. The
        // pop-up is closed in either case.
        if (HomeModel.Instance.NextArea()) SoundManager.Instance.PlaySound("appear_2.mp3");
    }

    [PictureScene("home-next")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}

/// <summary>All homes are complete; each can be watched again.</summary>
public sealed class UIAreaFinishedView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UIAreaFinishedView>();

    public UIAreaFinishedView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID67", OnCloseClick)
        {
            Size = new(940, 1180),
            Content =
            [
                new Image(Bits.Rays) { Size = new(860), Offset = new(0, 150), Tint = new(1, 0.86f, 0.5f, 0.55f) }.Repeat(Reactions.Turn),
                new Image { Sprite = Things.LargePortrait("album"), Size = new(480), Offset = new(0, 200) },
                new TextI18N("ID33852", Lettering.Reading with { Size = 48 }) { Size = new(800, 190), Offset = new(0, -150) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID33853", OnAeraDetailClick) { Anchor = Anchor.Bottom, Size = new(560, 176), Offset = new(0, 120) },
            ],
        },
    ];

    void OnAeraDetailClick()
    {
        Close();
        UIAreasShow.OnShow();
    }

    [PictureScene("homes-finished")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
