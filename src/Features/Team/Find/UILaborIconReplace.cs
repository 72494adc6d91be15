/*
 * Shows the numbered team logos in a grid and hands the ID of the tapped one to the caller. OnShow
 * stores the request in the view, Refresh fills the pop-up from it, and a tap on a cell leads to
 * Choose. Nothing is saved here; that is left to the callback.
 */
namespace Tumbletray.Game;

/// <summary>Lets the player choose one of all team logos.</summary>
public sealed partial class UILaborIconReplace : UIPopUp
{
    readonly ListView<Cell> cells;
    readonly TeamLogo currentLogo;
    (string Logo, int League, Action<string> OnChosen) request = ("", 1, static _ => { });

    /// <param name="league">The team's league, which decides the frame around the logos.</param>
    /// <param name="onChosen">Called with the ID of the new logo.</param>
    public static void OnShow(string logo, int league, Action<string> onChosen) =>
        UIManager.Instance.Show<UILaborIconReplace>(view => view.request = (logo, league, onChosen));

    public UILaborIconReplace() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Change, OnCloseClick)
        {
            Scene = new("camp", groundDistance: 340), Size = new(980, 1800),
            Content =
            [
                currentLogo = new TeamLogo { Anchor = Anchor.Top, Size = new(290), Offset = new(0, -104) },
                cells = new ListView<Cell>(_ => new(Choose), (cell, i) => cell.Show($"ui_gh_gicon_{i + 1}", request.League, request.Logo))
                {
                    Inset = new(-16, 330, -16, 0), Columns = 4, RowHeight = 214, Gap = 14, Margin = 10,
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        currentLogo.Show(request.Logo, request.League);
        // Cell i shows logo i + 1, so the IDs run from 1 to this count.
        cells.Count = Utility.TeamIcons;
        cells.ScrollTo(0, alignment: 0);
    }

    void Choose(string logo)
    {
        // Closes first, so that the callback runs after the pop-up has been told to close.
        Close();
        request.OnChosen(logo);
    }

    sealed class Cell : RectNode
    {
        readonly GameButton card;
        readonly TeamLogo teamLogo;
        string logo = "";

        public Cell(Action<string> choose)
        {
            // Reads the field at the time of the tap, so the cell reports the logo it shows now.
            Children = [card = new GameButton(Skins.BlueCard, () => choose(logo)) { Anchor = Anchor.Fill }];
            card.Children = [teamLogo = new TeamLogo { Size = new(170), Offset = new(0, 3) }];
        }

        public void Show(string logo, int league, string current)
        {
            this.logo = logo;
            teamLogo.Show(logo, league);
            // Sets both cases, because a cell that was gold may later show another logo.
            card.Sprite = logo == current ? Skins.GoldRow : Skins.BlueCard;
        }
    }
}
