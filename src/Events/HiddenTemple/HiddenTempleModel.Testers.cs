/*
 * Gives testers commands that rewrite the saved round, mostly through BeginRound, which resets it,
 * and ChooseGemLayout, which reads the current board.
 */
namespace Tumbletray.Game;

/// <summary>The testers' commands for the hidden temple, and sample progress for pictures and tests.</summary>
public sealed partial class HiddenTempleModel : ITesterCommands
{
    public override void FillWithSampleProgress() => BeginRound();

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add pickaxes", defaultNumber: 20, AddPickaxes) { Picture = PickaxePicture },
        new("Next gem layout", ChooseNextGemLayout),
        new("Show the guide again", () => Data.IsShowGuild = false),
        new("Begin anew", BeginRound),
        new("Go to board", defaultNumber: 3, boardNumber =>
        {
            // Has to run first, because it sets OpenLevel to 0 and empties AwardGet.
            BeginRound();
            Data.OpenLevel = Math.Clamp(boardNumber, 1, BoardCount) - 1;
            // Marks the skipped boards as rewarded: board number 3 gives OpenLevel 2 and "0,1,".
            Data.AwardGet = string.Concat(Enumerable.Range(0, Data.OpenLevel).Select(static boardIndex => $"{boardIndex},"));
            ChooseGemLayout();
            SaveData();
            UIHiddenTempleView.OnShow();
        }),
    ];

    void ChooseNextGemLayout()
    {
        // Stops at the last layout: of 3, index 2 stays. Without a table entry, the comparison
        // with null is false.
        if (Tables.GetConfigByLevel(Data.OpenLevel + 1)?.PosClass.Count > Data.PosSolt + 1) Data.PosSolt++;
        SaveData();
    }
}
