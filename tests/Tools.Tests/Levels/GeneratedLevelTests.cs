/*
 * Checks the levels that LevelGenerator makes from the object catalogue: their rules, what the
 * tutorials need, repeatability and difficulty. Catalogue, generator and boxes are static, so the
 * tests share them. The rules test walks the levels in ascending order and remembers the objects
 * named so far, because families and boxes may use only objects of earlier levels. The difficulty
 * test lets Trial play sampled levels and compares the chances to win.
 */
using System.Runtime.CompilerServices;
using ProtoBufData;
using Tumbletray.Levels;

namespace Tumbletray.Tools.Tests;

public class GeneratedLevelTests
{
    /// <summary>
    /// The path starts at this source file's folder, not at the working directory. Static fields
    /// are initialised in textual order, so Catalogue must stay above Generator, and Generator
    /// above Boxes.
    /// </summary>
    static readonly ObjectCatalogue Catalogue = new(Path.Combine(SourceFolder(), "../../../content/Assets"));
    static readonly LevelGenerator Generator = new(Catalogue);
    static readonly Dictionary<string, LevelBoxConfig> Boxes = Generator.Boxes.ToDictionary(box => box.Id);

    static string SourceFolder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [Fact]
    public void EveryLevelFollowsTheRules()
    {
        // Broken rules are collected instead of asserted at once, so one run shows up to 20 of
        // them.
        var faults = new List<string>();
        var knownObjects = new HashSet<string>();
        for (int number = 1; number <= LevelFiles.LastLevel; number++)
        {
            var level = Generator.Make(number);
            void Expect(bool isValid, string rule)
            {
                if (!isValid) faults.Add($"{number}: {rule}");
            }

            var boxes = level.MD.Select(id => Boxes[id]).ToArray();
            string[] targets = [.. level.Fcarray.Select(target => target.T), .. boxes.SelectMany(box => box.Fcarray).Select(target => target.T)];
            string[] fillers = [.. level.LCraay.Select(filler => filler.C)];
            string[] objects = [.. targets.Concat(fillers).Where(name => !name.StartsWith('!'))];
            long sets = level.Fcarray.Sum(target => target.N) + level.LCraay.Sum(filler => filler.M) + boxes.Sum(BoxMaker.SetsOf);

            Expect(level.L == number && level.D is "1" or "2" or "3", "its number and a grade");
            Expect(level.T is >= 90 and <= 420 && level.A is >= 70 and <= 90 && level.E is >= 2 and <= 4, "seconds and easing within bounds");
            Expect(targets.Length is >= 2 and <= 4, "two to four targets");
            Expect(level.Fcarray.All(target => target.N > 0) && level.LCraay.All(filler => filler.M > 0), "whole sets of everything");
            // With three objects to a set, 66 sets are 198 objects and 67 would be 201.
            Expect(sets <= 66, "no more than 200 objects");
            Expect(objects.Distinct().Count() == objects.Length, "each object named once");
            Expect(objects.All(name => Catalogue.NumberOf(name) < Catalogue.OrdinaryCount), "ordinary objects");
            // A leading '!' marks a family. This level's own objects join knownObjects only after
            // the checks, so an object that first appears here can't complete a family.
            Expect(targets.Concat(fillers).Except(objects).All(family => MembersOf(family).All(knownObjects.Contains)),
                "families of which all members are known");
            Expect(boxes.Length <= (number < 10 ? 0 : 5) && boxes.DistinctBy(box => box.Cm).Count() == boxes.Length,
                "boxes with different keys, from level 10 on");
            Expect(boxes.All(box => box.LCraay.All(filler => knownObjects.Contains(filler.C))), "known objects in boxes");
            knownObjects.UnionWith(objects);
        }

        Assert.True(faults.Count == 0, $"{faults.Count} faults\n{string.Join('\n', faults.Take(20))}");
        // Equal counts mean that the levels together name every ordinary object at least once.
        Assert.Equal(Catalogue.OrdinaryCount, knownObjects.Count);
    }

    static IEnumerable<string> MembersOf(string family) => Catalogue.Families[family.TrimStart('!')].Select(kind => Catalogue.Names[kind]);

    [Fact]
    public void LevelsContainWhatTheirTutorialsPointAt()
    {
        var first = Generator.Make(1);
        Assert.Equal([1u, 1u, 1u], first.Fcarray.Select(target => target.N));
        Assert.Empty(first.LCraay);
        Assert.NotEmpty(Generator.Make(5).LCraay);
        Assert.Equal("boxbomb", Boxes[Assert.Single(Generator.Make(10).MD)].Cm);
        Assert.Equal(15, Enumerable.Range(1, 50).First(level => Generator.Make(level).D == "2"));
    }

    /// <summary>
    /// The new generator starts at level 990, so a level that depended on the levels made before it
    /// could differ here.
    /// </summary>
    [Fact]
    public void LevelsAreGeneratedTheSameEachTime() =>
        Assert.Equal(
            Enumerable.Range(990, 20).Select(Generator.Make),
            Enumerable.Range(990, 20).Select(new LevelGenerator(Catalogue).Make));

    [Fact]
    public void HarderGradesHaveALowerChanceToWin()
    {
        // Place 3 gives levels 143, 293 and so on up to 23993, and place 10 gives 150 up to 24000.
        var trial = new Trial(Catalogue);
        // The chance to win at one place of the wave of ten levels, taken from every 150th level.
        float WinChanceAt(int place) => trial.WinChance(Enumerable.Range(1, 160).Select(sample => 150 * sample - 10 + place), attempts: 12);

        float everyday = WinChanceAt(3), hard = WinChanceAt(5), extreme = WinChanceAt(10);

        // The quick simulation loses a few per cent more levels than the game's real board, most of all late, hard ones.
        Assert.InRange(everyday, 0.78f, 0.92f);
        // The upper bound follows the measured value: an everyday chance of 0.85 allows at most
        // 0.81 here.
        Assert.InRange(hard, 0.62f, everyday - 0.04f);
        Assert.InRange(extreme, 0.52f, hard - 0.04f);
    }
}
