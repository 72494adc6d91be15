namespace Tumbletray.Game;

/// <summary>The invitation to Puppy's Way Home. The event's three days start when the player accepts.</summary>
public sealed partial class UIPuppyAdv : UIEventStart
{
    const string EachWinIsAPawPrint = "ID35611";

    static DogAdventureModel Model => DogAdventureModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIPuppyAdv>(onClosed: onClosed);

    public UIPuppyAdv() : base(DogAdventureModel.PuppysWayHome, new("garden", groundDistance: 540)
    {
        Figures = [PopUpScene.Figure("kennel", size: 430, x: 150), PopUpScene.Figure("puppy", size: 360, x: -200)],
    })
    {
        PictureHeight = 670;
        Sentence.SetText(EachWinIsAPawPrint);
    }

    protected override long SecondsLeft => DogAdventureModel.RoundSeconds;

    protected override void OnAccepted(Action next)
    {
        // DogLavaModel has to know which event is running, so that it can start the next one.
        if (!Model.Data.IsStart) DogLavaModel.Instance.Begin(DogLavaType.DogLavaType_Dog);
        UIDogAdventureView.OnShow(next);
    }
}
