namespace Tumbletray.Game;

public sealed partial class ResLoadMgr
{
    /// <summary>Half the width of an ordinary thing, in world units, before the tables say how large it is on the board.</summary>
    public const float ModelRadius = 0.45f;

    sealed record BoardModel(ClayModel Shape, Solid Solid, float Size);

    readonly Dictionary<string, BoardModel> models = [];

    /// <summary>Who waits for a model that is on its way: a board asks for dozens of each at once.</summary>
    readonly Dictionary<string, List<Action<Node>>> waiting = [];

    /// <summary>The portrait of a thing from the board.</summary>
    public void LoadModel(Image image, string name) => Show(image, Atlases.Models, name.ToLowerInvariant());

    /// <summary>A new thing for the board, as large as its table says. It falls when it is put into the world.</summary>
    public void Loadmodel(string modelName, Action<Node> call)
    {
        string name = modelName.ToLowerInvariant();
        if (models.TryGetValue(name, out var known)) call(Copy(known));
        else if (waiting.TryGetValue(name, out var others)) others.Add(call);
        else
        {
            waiting[name] = [call];
            ResManager.Instance.Load<ClayModel>(GameArt.ShapeOf(name), Arrive, () => Arrive(StandIns.Model));
        }

        void Arrive(ClayModel shape)
        {
            float size = CommonController.Instance.GetModleSize() * LevelController.Instance.GetModelSize(name);
            var model = models[name] = new(shape, Solid.Around(shape.Hull).Scaled(ModelRadius * size), size);
            waiting.Remove(name, out var calls);
            foreach (var asked in calls!) Guarded.Run("assets", asked, Copy(model));
        }

        Node Copy(BoardModel model) => new(name)
        {
            Scale = new(model.Size),
            Components = [new Model(model.Shape) { Scale = ModelRadius }, new Body(model.Solid)],
        };
    }
}
