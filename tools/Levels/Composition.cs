using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Fills one level with boxes, targets, contents and a time limit so that it matches a <see cref="DifficultyCurve.LevelSpec"/>.</summary>
sealed class Composition
{
    readonly ObjectCatalogue catalogue;
    readonly LevelCnf level;
    readonly DifficultyCurve.LevelSpec spec;
    readonly List<int> targets = [];
    int[] availableKinds;
    int missingTargets, missingTargetSets, missingContentSets, lookAlikeSets;

    /// <param name="availableKinds">The kinds to choose from, the preferred ones first.</param>
    public Composition(ObjectCatalogue catalogue, LevelCnf level, DifficultyCurve.LevelSpec spec, int[] availableKinds)
    {
        this.catalogue = catalogue;
        this.level = level;
        this.spec = spec;
        this.availableKinds = availableKinds;
        missingTargets = spec.TargetCount;
        missingTargetSets = spec.TargetSets;
        missingContentSets = spec.ObjectCount / 3 - spec.TargetSets;
    }

    public void AddBox(LevelBoxConfig box)
    {
        level.MD.Add(box.Id);
        int targetSets = box.Fcarray.Sum(target => (int)target.N);
        targets.AddRange(box.Fcarray.Select(target => catalogue.NumberOf(target.T)));
        missingTargets -= box.Fcarray.Count;
        missingTargetSets -= targetSets;
        missingContentSets -= BoxMaker.SetsOf(box) - targetSets;
    }

    /// <summary>
    /// Adds a family of look-alikes. Each attempt asks for a random member of it, and more random members lie on the board.
    /// </summary>
    public void AddFamily(string name)
    {
        int sets = missingTargetSets / missingTargets;
        level.Fcarray.Add(new Fc { T = "!" + name, N = (uint)sets });
        level.LCraay.Add(new LC { C = "!" + name, M = (uint)spec.LookAlikeCount });
        missingTargets--;
        missingTargetSets -= sets;
        missingContentSets -= spec.LookAlikeCount;
        lookAlikeSets += spec.LookAlikeCount;
        availableKinds = [.. availableKinds.Except(catalogue.Families[name])];
    }

    public void AddTargets()
    {
        // Targets must not look alike. Only the contents may be mistaken for them.
        var chosen = new List<int>();
        foreach (int kind in availableKinds)
            if (chosen.Count < missingTargets && !targets.Contains(kind) && !IsLikeTarget(kind))
            {
                chosen.Add(kind);
                targets.Add(kind);
            }
        int sets = Math.Max(missingTargetSets, chosen.Count);
        missingContentSets -= sets - missingTargetSets;
        for (int i = 0; i < chosen.Count; i++)
            level.Fcarray.Add(new Fc { T = catalogue.Names[chosen[i]], N = Sets.Part(sets, chosen.Count, i) });
    }

    public void AddContents()
    {
        var otherKinds = availableKinds.Except(targets).ToLookup(IsLikeTarget);
        int lookAlikes = Math.Max(spec.LookAlikeCount - lookAlikeSets, 0);
        int[] contents = [.. otherKinds[true].Take(lookAlikes), .. otherKinds[false], .. otherKinds[true].Skip(lookAlikes)];
        int kinds = Math.Min(spec.KindCount - spec.TargetCount, Math.Min(contents.Length, missingContentSets));
        for (int i = 0; i < kinds; i++)
        {
            uint sets = Sets.Part(missingContentSets, kinds, i);
            level.LCraay.Add(new LC { C = catalogue.Names[contents[i]], M = sets });
            if (IsLikeTarget(contents[i])) lookAlikeSets += (int)sets;
        }
    }

    /// <summary>Sets the time limit so that the player seldom runs out of time, and returns the difficulty.</summary>
    public Difficulty SetSeconds()
    {
        int number = (int)level.L;
        float rise = ReachedLevel.GroundRiseOf(number, spec.Grade);
        var difficulty = new Difficulty(spec.ObjectCount, spec.TargetSets, lookAlikeSets, spec.KindCount, rise, DifficultyCurve.ProgressAt(number));
        level.T = (uint)Math.Max(difficulty.Seconds, 90) / 5 * 5;
        return difficulty;
    }

    bool IsLikeTarget(int kind) => targets.Exists(target => catalogue.AreAlike(kind, target));
}
