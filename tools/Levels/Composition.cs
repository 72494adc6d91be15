using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Fills one level with boxes, targets, contents and a time limit so that it matches a <see cref="Curve.Wish"/>.</summary>
sealed class Composition
{
    readonly Models models;
    readonly LevelCnf level;
    readonly Curve.Wish wish;
    readonly List<int> targets = [];
    int[] pool;
    int targetEntries, targetSets, contentSets, lookAlikeSets;

    /// <param name="pool">The kinds to choose from, the preferred ones first.</param>
    public Composition(Models models, LevelCnf level, Curve.Wish wish, int[] pool)
    {
        this.models = models;
        this.level = level;
        this.wish = wish;
        this.pool = pool;
        targetEntries = wish.Targets;
        targetSets = wish.TargetSets;
        contentSets = wish.Things / 3 - wish.TargetSets;
    }

    public void AddBox(LevelBoxConfig box)
    {
        level.MD.Add(box.Id);
        int hidden = box.Fcarray.Sum(target => (int)target.N);
        targets.AddRange(box.Fcarray.Select(target => models.Number(target.T)));
        targetEntries -= box.Fcarray.Count;
        targetSets -= hidden;
        contentSets -= BoxMaker.SetsOf(box) - hidden;
    }

    /// <summary>
    /// Adds a family of look-alikes. Each attempt asks for a random member of it, and more random members lie on the board.
    /// </summary>
    public void AddFamily(string name)
    {
        int sets = targetSets / targetEntries;
        level.Fcarray.Add(new Fc { T = "!" + name, N = (uint)sets });
        level.LCraay.Add(new LC { C = "!" + name, M = (uint)wish.LookAlikes });
        targetEntries--;
        targetSets -= sets;
        contentSets -= wish.LookAlikes;
        lookAlikeSets += wish.LookAlikes;
        pool = [.. pool.Except(models.Groups[name])];
    }

    public void AddTargets()
    {
        // Targets must not look alike. Only the contents may be mistaken for them.
        var chosen = new List<int>();
        foreach (int kind in pool)
            if (chosen.Count < targetEntries && !targets.Contains(kind) && !IsLikeATarget(kind))
            {
                chosen.Add(kind);
                targets.Add(kind);
            }
        int sets = Math.Max(targetSets, chosen.Count);
        contentSets -= sets - targetSets;
        for (int at = 0; at < chosen.Count; at++)
            level.Fcarray.Add(new Fc { T = models.Names[chosen[at]], N = Sets.Part(sets, chosen.Count, at) });
    }

    public void AddContents()
    {
        var rest = pool.Except(targets).ToLookup(IsLikeATarget);
        int lookAlikes = Math.Max(wish.LookAlikes - lookAlikeSets, 0);
        int[] contents = [.. rest[true].Take(lookAlikes), .. rest[false], .. rest[true].Skip(lookAlikes)];
        int kinds = Math.Min(wish.Kinds - wish.Targets, Math.Min(contents.Length, contentSets));
        for (int at = 0; at < kinds; at++)
        {
            uint sets = Sets.Part(contentSets, kinds, at);
            level.LCraay.Add(new LC { C = models.Names[contents[at]], M = sets });
            if (IsLikeATarget(contents[at])) lookAlikeSets += (int)sets;
        }
    }

    /// <summary>Sets the time limit so that the player seldom runs out of time, and returns the difficulty.</summary>
    public Difficulty SetSeconds()
    {
        int number = (int)level.L;
        float rise = LevelModel.GroundRiseOf(number, wish.Grade);
        var difficulty = new Difficulty(wish.Things, wish.TargetSets, lookAlikeSets, wish.Kinds, rise, Curve.WayTo(number));
        level.T = (uint)Math.Max(difficulty.Seconds, 90) / 5 * 5;
        return difficulty;
    }

    bool IsLikeATarget(int kind) => targets.Exists(target => models.Alike(kind, target));
}
