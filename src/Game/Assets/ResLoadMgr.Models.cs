namespace Tumbletray.Game;

public sealed partial class ResLoadMgr
{
    /// <summary>Half the width of a board object in world units, before the size factors from the tables are applied.</summary>
    public const float ModelRadius = 0.45f;

    sealed record BoardModel(ClayModel Shape, CollisionShape Collision, float Size);

    readonly Dictionary<string, BoardModel> models = [];

    /// <summary>
    /// Callbacks that wait for a model which is still loading, by name. A board requests dozens of copies of each model at once.
    /// </summary>
    readonly Dictionary<string, List<Action<Node>>> pendingCallbacks = [];

    /// <summary>Shows the portrait of a board object. To create the object itself, call <see cref="Loadmodel"/>.</summary>
    public void LoadModel(Image image, string name) => Show(image, Atlases.Models, name.ToLowerInvariant());

    /// <summary>Creates a board object in the size that its table gives. It starts to fall when it is added to the world.</summary>
    public void Loadmodel(string modelName, Action<Node> onLoaded)
    {
        string name = modelName.ToLowerInvariant();
        if (models.TryGetValue(name, out var loaded)) onLoaded(CreateObject(loaded));
        else if (pendingCallbacks.TryGetValue(name, out var callbacks)) callbacks.Add(onLoaded);
        else
        {
            pendingCallbacks[name] = [onLoaded];
            ResManager.Instance.Load<ClayModel>(GameArt.ModelAddress(name), OnShapeLoaded, onFailed: () => OnShapeLoaded(Placeholders.Model));
        }

        void OnShapeLoaded(ClayModel shape)
        {
            float commonSize = CommonController.Instance.GetModleSize(), ownSize = LevelController.Instance.GetModelSize(name);
            float size = commonSize * ownSize;
            // The size is part of the collision shape, which ignores the node's scale.
            BoardModel model = new(shape, CollisionShape.ConvexHull(shape.Hull).Scaled(ModelRadius * size), size);
            models[name] = model;
            pendingCallbacks.Remove(name, out var callbacks);
            foreach (var callback in callbacks!) Guarded.Run("assets", callback, CreateObject(model));
        }

        Node CreateObject(BoardModel model) => new(name)
        {
            Scale = new(model.Size),
            Components = [new Model(model.Shape) { Scale = ModelRadius }, new Body(model.Collision)],
        };
    }
}
