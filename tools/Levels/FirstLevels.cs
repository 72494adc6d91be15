/*
 * Holds the plans of the hand-made levels as short texts and turns them into level data. Compose
 * takes the plan that belongs to the level's number, splits its texts with Words, and fills in the
 * title, time, boxes, targets and contents. The targets are written out with their sets, while the
 * contents share whatever is left of the object count. LevelWith searches the same texts for the
 * first level that uses an object. Count also matters outside this class, as DifficultyCurve
 * starts its progress scale there.
 */
using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>The first fifty levels, made by hand. Each of them introduces a new object or a new idea.</summary>
static class FirstLevels
{
    /// <param name="ObjectCount">The number of objects on the board at the start, without the keys of boxes. Those that aren't targets are
    /// divided equally among the contents.</param>
    /// <param name="Targets">The names of the targets. "*2" means two sets of three.</param>
    sealed record Plan(string Title, int ObjectCount, uint Seconds, string Targets, string Contents, int Grade = 1, string Boxes = "");

    /// <summary>
    /// The position decides the level number: the first plan is level 1. Inserting or moving a plan
    /// therefore renumbers the ones after it and can change what LevelWith returns. Object counts
    /// are multiples of three, since objects come in sets of three. Names are separated by spaces
    /// and must be spelt the same in each plan, because they are compared as plain text.
    /// </summary>
    static readonly Plan[] Plans =
    [
        new("welcome", 9, 180, "apple duck car", ""),
        new("breakfast", 24, 120, "donut*2 apple*2", "frog car carrot duck"),
        new("pull them in", 36, 120, "duck*2 strawberry*2", "car carrot apple frog"),
        new("garden", 51, 100, "carrot*2 banana*2", "apple frog burger donut strawberry"),
        new("one step back", 60, 90, "burger*2 frog*2", "banana cactus car duck carrot"),
        new("on the beach", 72, 90, "beachball*2 car*2 banana", "strawberry duck frog donut cactus"),
        new("a gust of wind", 78, 90, "bear*2 cactus*2", "beachball apple burger car carrot banana"),
        new("birthday", 84, 100, "cupcake*2 strawberry*2 bear", "donut apple beachball duck frog banana"),
        new("cold fingers", 87, 100, "mushroom*2 frog*2", "apple cupcake carrot bear car burger cactus"),
        new("what is in the box", 78, 125, "avocado*2 duck*2", "mushroom banana car donut beachball cupcake", Boxes: "b1"),

        new("robots' day out", 84, 105, "robot*2 car*2 bear*2", "apple avocado beachball cactus cupcake frog duck"),
        new("aquarium", 90, 130, "fish*2 duck*2 frog*2", "carrot robot mushroom strawberry avocado burger bear cupcake"),
        new("lift-off", 90, 105, "rocket*2 robot*2 beachball*2", "fish apple banana car cactus donut avocado bear"),
        new("market", 96, 125, "lemon*2 carrot*2 strawberry*2", "rocket fish duck cupcake robot burger beachball mushroom"),
        new("all that is red", 111, 150, "apple*3 strawberry*3 car*2", "mushroom carrot fish lemon rocket burger bear donut cactus cupcake", Grade: 2),
        new("drizzle", 84, 105, "umbrella*2 duck*2", "lemon frog cactus robot apple cupcake rocket bear"),
        new("picnic", 93, 130, "watermelon*2 burger*2 banana*2", "umbrella lemon fish avocado carrot beachball bear donut"),
        new("cat and fish", 96, 135, "cat*2 fish*3 umbrella", "watermelon robot mushroom duck cupcake rocket lemon car"),
        new("bus stop", 102, 160, "bus*2 cat*2 donut*2", "umbrella watermelon frog bear robot strawberry cactus fish apple"),
        new("sour and sweet", 117, 180, "lemon*3 banana*3 cupcake*2", "duck bus donut cat watermelon carrot rocket burger avocado mushroom", Grade: 2),

        new("flower bed", 90, 115, "tulip*2 frog*2", "bus cat lemon umbrella carrot beachball apple robot"),
        new("cookie jar", 99, 130, "cookie*2 cupcake*2 bear*2", "tulip donut cat bus watermelon fish strawberry rocket"),
        new("marching band", 102, 120, "drum*2 robot*2 duck*2", "cookie tulip burger cactus umbrella lemon car apple fish"),
        new("school bag", 102, 160, "pencil*2 apple*2 drum*2", "cookie bus cat banana tulip frog rocket watermelon bear"),
        new("green on green", 114, 185, "frog*3 cactus*3 avocado*2", "turtle watermelon tulip drum pencil cookie fish bus cat lemon", Grade: 2),
        new("slow and steady", 93, 110, "turtle*2 carrot*2", "pencil drum cookie tulip umbrella cat mushroom beachball"),
        new("two boxes", 87, 195, "pear*2 cat*2", "turtle drum bus cookie rocket banana duck robot", Boxes: "b2 b5"),
        new("first snow", 105, 135, "snowman*2 umbrella*2 cupcake*2", "pear turtle pencil cookie bus fish lemon bear tulip"),
        new("platform nine", 108, 155, "train*2 bus*2 snowman*2", "pear drum turtle cat robot watermelon donut pencil carrot"),
        new("traffic jam", 126, 180, "car*3 bus*3 train*2 rocket", "robot drum snowman pear cookie burger umbrella pencil fish cat tulip", Grade: 3),

        new("a quiet walk", 90, 120, "duck*2 tulip*2", "train snowman pear apple turtle cookie beachball cat"),
        new("ice cream van", 102, 135, "icecream*2 train*2 strawberry*2", "snowman pear drum pencil lemon bear frog fish umbrella"),
        new("bee line", 105, 160, "bee*2 tulip*2 watermelon*2", "icecream train snowman cookie cat robot avocado pencil drum"),
        new("free throw", 108, 125, "basketball*2 drum*2 bear*2", "bee icecream pear turtle bus cactus rocket cupcake cookie"),
        new("ball pit", 120, 170, "basketball*3 beachball*3 watermelon*2", "lemon apple bee pear icecream snowman cookie drum cat train pencil", Grade: 2),
        new("tea time", 96, 140, "teapot*2 cookie*2", "basketball bee icecream pear train turtle umbrella frog"),
        new("autumn leaves", 105, 135, "leaf*2 mushroom*2 pear*2", "teapot bee basketball snowman drum car fish cat pencil"),
        new("farmyard", 108, 140, "pig*2 duck*2 carrot*2", "leaf teapot basketball icecream robot train tulip apple cookie"),
        new("treasure", 96, 205, "pumpkin*2 lemon*2", "pig leaf teapot bee basketball icecream snowman pencil cat", Boxes: "b3 b6"),
        new("bakery", 129, 210, "donut*3 cupcake*3 cookie*2 burger", "icecream teapot pumpkin pig bee leaf basketball pear drum train bear", Grade: 3),

        new("window seat", 93, 120, "plane*2 pumpkin*2", "pig leaf teapot banana cat robot snowman fish"),
        new("cheese please", 105, 150, "cheese*2 pig*2 pear*2", "plane pumpkin teapot leaf bus basketball umbrella strawberry drum"),
        new("lucky throw", 108, 170, "dice*2 robot*2 pencil*2", "cheese plane pumpkin pig teapot frog cupcake bee train"),
        new("cherry on top", 108, 155, "cherry*2 icecream*2 cupcake*2", "dice cheese plane pig leaf turtle basketball bus cactus"),
        new("sunshine", 126, 200, "banana*3 lemon*3 cheese*2", "duck bee dice cherry plane pumpkin teapot pig leaf snowman bear robot", Grade: 2),
        new("bamboo", 96, 105, "panda*2 leaf*2", "cherry dice cheese plane pumpkin teapot fish drum"),
        new("ring the bell", 108, 165, "bell*2 teapot*2 train*2", "panda cherry dice plane pig pencil watermelon icecream cat"),
        new("heavy load", 108, 140, "truck*2 pumpkin*2 basketball*2", "bell panda cherry cheese leaf robot umbrella donut bee"),
        new("three boxes", 90, 250, "sunflower*3", "truck bell panda dice plane teapot cherry snowman cookie", Boxes: "b1 b4 b7"),
        new("who is who", 135, 225, "apple*3 cherry*3 strawberry*2 mushroom",
            "bell truck panda sunflower dice cheese plane pig teapot leaf bee icecream", Grade: 3),
    ];

    /// <summary>
    /// ProgressAt divides the level number by this, so progress is 0 at level Count, where the
    /// logarithm of 1 is 0. Adding a plan shifts the difficulty of the levels that DifficultyCurve
    /// defines.
    /// </summary>
    public static int Count => Plans.Length;

    /// <summary>Fills in a level and returns its grade.</summary>
    public static int Compose(LevelCnf level)
    {
        // The level number must be set before the call and lie from 1 to Count; any other number
        // throws here.
        var plan = Plans[level.L - 1];
        level.V = plan.Title;
        // The time is taken from the plan as it stands, unlike in Composition, which works it out
        // from the estimated difficulty.
        level.T = plan.Seconds;
        // These are the ids that BoxMaker gives out, "b1" being its first box. A change to the
        // order of its boxes changes what these levels contain. A plan without boxes adds nothing
        // here.
        level.MD.Add(Words(plan.Boxes));
        foreach (string target in Words(plan.Targets))
        {
            // "apple*2" becomes "apple" and "2", so two sets; "banana" has no second part and
            // counts as one set. Anything but a whole number after the star makes the parsing
            // throw.
            string[] parts = target.Split('*');
            level.Fcarray.Add(new Fc { T = parts[0], N = parts.Length > 1 ? uint.Parse(parts[1]) : 1 });
        }
        string[] contents = Words(plan.Contents);
        // Needs the targets from the loop above, and counts all that the level holds, so the level
        // must come in without targets. For "garden", 51 / 3 = 17 sets less 4 for the targets
        // leaves 13 for five contents. For "welcome", 9 / 3 = 3 less 3 leaves none. The sets
        // inside boxes are not subtracted.
        int sets = plan.ObjectCount / 3 - level.Fcarray.Sum(target => (int)target.N);
        // Gives each of the contents its share of the sets. With no contents, as in "welcome", the
        // loop doesn't run and nothing is divided by zero.
        for (int i = 0; i < contents.Length; i++)
            level.LCraay.Add(new LC { C = contents[i], M = Sets.Part(sets, contents.Length, i) });
        // The grade isn't written to the level here, so the caller has to keep it.
        return plan.Grade;
    }

    /// <summary>Returns the first of these levels that contains an object, or 0 if there is none.</summary>
    public static int LevelWith(string name) =>
        1 + Array.FindIndex(Plans, plan => Words(plan.Contents).Contains(name) || Words(plan.Targets).Any(target => target.Split('*')[0] == name));

    /// <summary>
    /// Dropping empty entries turns an empty text into no words at all. Otherwise a plan without
    /// boxes or contents would yield one word with an empty name. Because whole words are compared,
    /// a search for "car" doesn't find "carrot".
    /// </summary>
    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
