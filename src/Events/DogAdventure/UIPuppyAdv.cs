namespace Tumbletray.Game;

/// <summary>The invitation to the dog path. The event's three days start when the player accepts.</summary>
public sealed class UIPuppyAdv : UIEventStart
{
    static DogAdventureModel Model => DogAdventureModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIPuppyAdv>(closed: closed);

    public UIPuppyAdv() : base(DogAdventureModel.Title, new("garden", 540) { Crowd = [Stage.Standing("kennel", 430, 150), Stage.Standing("puppy", 360, -200)] })
    {
        Room = 670;
        Sentence.SetKeyId("ID35611");
    }

    protected override long SecondsLeft => DogAdventureModel.Lasts;

    protected override void Begin(Action next)
    {
        if (!Model.Data.IsStart) DogLavaModel.Instance.Begin(DogLavaType.DogLavaType_Dog);
        UIDogAdventureView.OnShow(next);
    }

    [PictureScene("dog-invites")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        OnShow();
    }
}
