using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class ClayModelTests
{
    /// <summary>The interface looks up pictures in both collections, so one of them would hide the other.</summary>
    [Fact]
    public void NoIconHasTheNameOfABoardModel() => Assert.Empty(ClayIcons.All.Keys.Intersect(ClayModels.All.Keys));

    [Fact]
    public void EveryModelFillsTheUnitSphereWithoutLeavingIt()
    {
        var directions = Clay.SphereDirections(800);
        Assert.All(ClayModels.All, model =>
        {
            Assert.True(directions.Min(d => model.Value.Distance(d * 1.06f)) > 0, $"{model.Key} is too large: the mesh would be cut off");
            Assert.True(directions.Min(d => model.Value.Distance(d * 0.85f)) < 0.03f, $"{model.Key} looks small among the others");
        });
    }

    /// <summary>A scene looks up its models only when it is used, so this test uses each one.</summary>
    [Fact]
    public void EveryPopUpSceneUsesOnlyExistingModels() =>
        Assert.All(PopUpScenes.All.Values, static scene => Assert.True(scene.Ground.Distance(new(0, 3, 0)) > 0));
}
