/*
 * Checks the node tree: when component hooks run, how delayed calls and subscriptions follow the
 * life of their node, and how positions are derived from parents. The test framework creates a new
 * instance, and so a new host, for each test. Adding nodes and changing Active or Destroy act on
 * the tree at once, while starts, updates and delays need RunFrame.
 */
namespace Tumbletray.Engine.Tests;

public sealed class TreeTests : IDisposable
{
    readonly Host host = new(new());

    public void Dispose() => host.Dispose();

    sealed class HookLog(string name, List<string> lines) : Component
    {
        /// <summary>
        /// Runs inside the hook after its line is logged, so a test can change the tree or throw
        /// while nodes are being enabled.
        /// </summary>
        public Action? WhenEnabled { get; init; }

        protected override void OnCreated() => lines.Add($"{name} created");

        protected override void OnEnabled()
        {
            lines.Add($"{name} enabled");
            WhenEnabled?.Invoke();
        }

        protected override void OnStart() => lines.Add($"{name} start");

        protected override void OnUpdate() => lines.Add($"{name} update");

        protected override void OnDisabled() => lines.Add($"{name} disabled");

        protected override void OnDestroyed() => lines.Add($"{name} destroyed");
    }

    [Fact]
    public void ComponentHooksAreCalledInOrderAndOnlyWhileLive()
    {
        List<string> lines = [];
        var parent = new Node { Active = false, Children = [new Node { Components = [new HookLog("a", lines)] }] };
        host.World.Add(parent);
        host.RunFrame(0.016f);
        Assert.Empty(lines);

        // Created and start appear once, although the node is activated twice. The second
        // activation is followed by Destroy before a frame runs, which gives enabled, disabled and
        // destroyed without another update.
        parent.Active = true;
        host.RunFrame(0.016f);
        parent.Active = false;
        host.RunFrame(0.016f);
        parent.Active = true;
        parent.Destroy();
        host.RunFrame(0.016f);
        Assert.Equal(
            ["a created", "a enabled", "a start", "a update", "a disabled", "a enabled", "a disabled", "a destroyed"], lines);
    }

    [Fact]
    public void ComponentAddedDuringAFrameStartsBeforeItsFirstUpdate()
    {
        List<string> lines = [];
        IEnumerator<Wait> Spawn()
        {
            // The wait moves the Add into a running frame, when the tree is already being
            // processed.
            yield return Wait.Step;
            host.World.Add(new Node { Components = [new HookLog("a", lines)] });
        }
        host.World.Run(Spawn());
        for (int i = 0; i < 3; i++) host.RunFrame(0.02f);
        Assert.Equal(["a created", "a enabled", "a start", "a update"], lines);
    }

    [Fact]
    public void DelayedCallPausesAndEndsWithItsNode()
    {
        List<string> lines = [];
        Node hidden = host.World.Add(new Node()), ended = host.World.Add(new Node());
        hidden.After(0.1f, () => lines.Add("hidden"));
        ended.After(0.1f, () => lines.Add("ended"));
        hidden.Active = false;
        ended.Destroy();
        // These frames last 0.25 s, well beyond the delay of 0.1 s, so the call would be due if
        // time passed for a hidden node. Once the node is active again, the call comes once.
        for (int i = 0; i < 5; i++) host.RunFrame(0.05f);
        Assert.Empty(lines);
        hidden.Active = true;
        for (int i = 0; i < 5; i++) host.RunFrame(0.05f);
        Assert.Equal(["hidden"], lines);
    }

    sealed class Subscriber(List<string> lines) : Component
    {
        /// <summary>
        /// The node is just becoming live here, so the subscription could begin both at once and
        /// with the enabling that follows. It must begin only once.
        /// </summary>
        protected override void OnCreated() => WhileLive(() => lines.Add("begin"), () => lines.Add("end"));
    }

    [Fact]
    public void SubscriptionMadeInOnCreatedBeginsOnce()
    {
        List<string> lines = [];
        host.World.Add(new Node { Components = [new Subscriber(lines)] }).Destroy();
        Assert.Equal(["begin", "end"], lines);
    }

    [Fact]
    public void SubscriptionThatDestroysItsNodeLeavesNoOthersBehind()
    {
        bool isSubscribed = false;
        var node = new Node();
        // The first subscription destroys the node while the subscriptions are being started. The
        // second must then either not begin or be ended again.
        node.WhileLive(() => node.Destroy(), static () => { });
        node.WhileLive(() => isSubscribed = true, () => isSubscribed = false);
        host.World.Add(node);
        Assert.False(isSubscribed);
    }

    [Fact]
    public void SiblingsAreEnabledEvenIfAChildDetachesOrFails()
    {
        List<string> lines = [];
        Node first = new(), failing = new(), last = new();
        // Detaching changes the parent's list of children while they are being enabled, and the
        // next child throws. Neither may keep the last one from running, and the failing component
        // still gets its updates.
        first.Add(new HookLog("first", lines) { WhenEnabled = first.Detach });
        failing.Add(new HookLog("failing", lines) { WhenEnabled = () => throw new InvalidOperationException("on purpose") });
        last.Add(new HookLog("last", lines));
        host.World.Add(new Node { Children = [first, failing, last] });
        host.RunFrame(0.016f);
        Assert.Contains("last update", lines);
        Assert.Contains("failing update", lines);
        Assert.DoesNotContain("first update", lines);
    }

    [Fact]
    public void WorldPositionFollowsTheParent()
    {
        var child = new Node { Position = new(1, 0, 0) };
        var parent = host.World.Add(new Node { Position = new(0, 2, 0), Angles = new(0, 0, 90), Scale = new(2), Children = [child] });
        // Scale comes first, then rotation, then position: (1, 0, 0) becomes (2, 0, 0), turns by
        // 90 degrees to (0, 2, 0) and moves to (0, 4, 0).
        AssertNear(new(0, 4, 0), child.WorldPosition);
        parent.Position = Vector3.Zero;
        AssertNear(new(0, 2, 0), child.WorldPosition);
        child.WorldPosition = new(3, 3, 3);
        AssertNear(new(3, 3, 3), child.ToWorld(Vector3.Zero));
    }

    /// <summary>The columns are the anchor, the pivot, the offset and the expected position.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0, -540, -1080)] // anchored by its lower left corner to that of the screen
    [InlineData(1, 1, 1, 1, -10, -20, 530, 1060)]
    [InlineData(0.5f, 0.5f, 0, 1, 0, 0, 0, 0)]
    public void RectanglesArePlacedByAnchorPivotAndOffset(
        float anchorX, float anchorY, float pivotX, float pivotY, float offsetX, float offsetY, float x, float y)
    {
        var rect = host.Screen.Add(new RectNode
        {
            Anchor = Anchor.At(anchorX, anchorY), Pivot = new(pivotX, pivotY), Offset = new(offsetX, offsetY), Size = new(100, 50),
        });
        // Position is that of the pivot, measured from the centre of the screen. In the second row
        // the anchor lies at (540, 1080), and the offset of (-10, -20) gives (530, 1060).
        AssertNear(new(x, y, 0), rect.Position);
        AssertNear(new Vector3(x, y, 0) / RectNode.UnitsPerWorld, rect.WorldPosition);
        Assert.Equal(new Vector2(-100 * pivotX, -50 * pivotY), rect.Area.Min);
    }

    [Fact]
    public void StretchedRectanglesGrowWithTheirParent()
    {
        var inner = new RectNode { Inset = new(10, 20, 30, 40) };
        var outer = host.Screen.Add(new RectNode { Size = new(200, 100), Children = [inner] });
        Assert.Equal(new Vector2(160, 40), inner.Area.Size);
        // The insets are left, top, right and bottom. They take 10 + 30 from the width and 20 + 40
        // from the height, and shift the centre by (10 - 30) / 2 = -10 across and (40 - 20) / 2 =
        // 10 upwards.
        AssertNear(new(-10, 10, 0), inner.Position);
        outer.Size = new(300, 200);
        Assert.Equal(new Vector2(260, 140), inner.Area.Size);
    }

    /// <summary>
    /// Compares by distance, since rotations and divisions leave small rounding errors.
    /// </summary>
    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.001f, $"expected {expected}, got {actual}");
}
