namespace Tumbletray.Game;

/// <summary>
/// A red dot, shown while something of the given types waits for the player. Add it to a button:
/// <c>new RedDot(RedDotType.Team) { Anchor = Anchor.TopRight }</c>
/// </summary>
public sealed class UIReadDot : Image // alias RedDot
{
    readonly RedDotType[] types;
    readonly Func<int>? getCount;

    public UIReadDot(params RedDotType[] types) : base(Skins.RedDot)
    {
        this.types = types;
        Children = [Number];
        this.Repeat(AttractAttention);
    }

    /// <summary>Shows a number that its owner supplies. The owner calls <see cref="Refresh"/> when it changes.</summary>
    internal UIReadDot(Func<int> getCount) : this([])
    {
        this.getCount = getCount;
        ShowsCount = true;
    }

    /// <summary>Whether the dot shows how many things wait.</summary>
    public bool ShowsCount { get; init; }

    internal Label Number { get; } = new("", TextStyles.OnRed with { Size = 36 });

    /// <summary>
    /// Updates the dot here and not in OnStart. A node that is created in the middle of a frame is drawn before it starts, so an empty dot
    /// would flash up.
    /// </summary>
    protected override void OnCreated()
    {
        foreach (var type in types) ReadDotMgr.Instance.AddReadDot(type, this);
        Refresh();
    }

    internal void Refresh()
    {
        int count = getCount?.Invoke() ?? types.Sum(ReadDotMgr.Instance.Count);
        if (ShowsCount)
        {
            // Three digits would be wider than the dot.
            Number.Text = $"{Math.Min(count, 99)}";
            Number.Scale = new(count > 9 ? 0.82f : 1);
        }
        Active = count > 0;
    }

    /// <summary>Swells slowly, then wiggles. A random delay keeps several dots out of step.</summary>
    static Sequence AttractAttention(RedDot dot)
    {
        var animation = new Sequence()
            .Wait(0.11f + 0.11f * Host.Current.EffectsRandom.NextSingle())
            .Append(dot.ScaleTo(1.15f, 1, Ease.InOutSine))
            .Append(dot.ScaleTo(1, 1, Ease.InOutSine));
        foreach (float angle in (float[])[15, -15, 15, 0]) animation.Append(dot.TurnTo(angle, 0.09f, Ease.InOutSine));
        return animation;
    }
}
