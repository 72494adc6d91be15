namespace Tumbletray.Game;

/// <summary>Creates the objects on the board.</summary>
public static class BoardModels
{
    /// <summary>Half the width of a board object in world units, before the size factors from the tables are applied.</summary>
    public const float ModelRadius = 0.45f;

    extension(AssetLoader resources)
    {
        /// <summary>Creates a board object in the size that its table gives. It starts to fall when it is added to the world.</summary>
        public void LoadObject(string modelName, Action<Node> onLoaded) => Host.Current.Service<Loader>().Load(modelName.ToLowerInvariant(), onLoaded);

        /// <summary>Shows the icon of what the player collects with a special board object.</summary>
        public void LoadModelIcon(Image image, string model)
        {
            var levels = LevelTables.Instance;
            var boardObject = levels.FindObject(model);
            var collectible = boardObject is null ? null : levels.FindCollectible(boardObject.Id);
            resources.LoadItemPicture(image, collectible?.ModelIcon ?? "");
        }

        [Obsolete("Use LoadObject")] public void Loadmodel(string modelName, Action<Node> onLoaded) => resources.LoadObject(modelName, onLoaded);
    }

    sealed record BoardModel(ClayModel Shape, CollisionShape Collision, float Size);

    sealed class Loader
    {
        readonly Dictionary<string, BoardModel> models = [];

        /// <summary>
        /// Callbacks that wait for a model which is still loading, by name. A board requests dozens of copies of each model at once.
        /// </summary>
        readonly Dictionary<string, List<Action<Node>>> pendingCallbacks = [];

        public void Load(string name, Action<Node> onLoaded)
        {
            if (models.TryGetValue(name, out var loaded)) onLoaded(CreateObject(loaded));
            else if (pendingCallbacks.TryGetValue(name, out var callbacks)) callbacks.Add(onLoaded);
            else
            {
                pendingCallbacks[name] = [onLoaded];
                ResManager.Instance.Load<ClayModel>(GameArt.ModelAddress(name), OnShapeLoaded, onFailed: () => OnShapeLoaded(Placeholders.Model));
            }

            void OnShapeLoaded(ClayModel shape)
            {
                float commonSize = ObjectSizes.Instance.GetModleSize(), ownSize = LevelTables.Instance.GetModelSize(name);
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
}
