/*
 * Checks how a model keeps its record in a PreferenceStore. Each using block is one run of the
 * game on the same store, so a second block sees only what was saved. Two models share the same
 * record type, which shows that each is stored under its own class name.
 */
namespace Tumbletray.Game.Tests;

/// <summary>
/// Has a filled list, a dictionary without a setter and a private setter. Loading must replace the
/// default page, not add to it.
/// </summary>
public class DiaryData
{
    public List<string> Pages { get; set; } = ["first"];
    public Dictionary<int, int> Moods { get; } = [];
    public string? Owner { get; set; } = "nobody";
    public int Written { get; private set; }

    public void Write(string page)
    {
        Pages.Add(page);
        Written++;
    }
}

public abstract class Diary<T> : BaseModel<T, DiaryData> where T : Diary<T>, new()
{
    public void Write(string page)
    {
        Data.Write(page);
        SaveData();
    }
}

public class DiaryModel : Diary<DiaryModel>;

public class OtherModel : Diary<OtherModel>;

public class ModelTests
{
    readonly PreferenceStore store = new();

    [Fact]
    public void RecordIsLoadedAgainAfterARestart()
    {
        using (var game = new TestGame(store))
        {
            DiaryModel.Instance.Write("second");
            DiaryModel.Instance.Data.Owner = null;
            // Changed after Write has called SaveData, yet expected after the restart.
            DiaryModel.Instance.Data.Moods[3] = 4;
            game.Driver.RunFrames(1);
        }
        Assert.DoesNotContain("second", store.GetString("DiaryModel"));
        using (new TestGame(store))
        {
            var diary = DiaryModel.Instance.Data;
            Assert.Equal(["first", "second"], diary.Pages);
            Assert.Equal(1, diary.Written);
            Assert.Equal(4, diary.Moods[3]);
            // A null is not restored: the default value of the property comes back.
            Assert.Equal("nobody", diary.Owner);
        }
    }

    [Fact]
    public void UnreadableRecordIsSetAsideAndOthersAreKept()
    {
        using (new TestGame(store))
        {
            DiaryModel.Instance.Write("second");
            OtherModel.Instance.Write("second");
        }
        // Without its last 24 characters the record cannot be read. The damaged text must be kept
        // under "DiaryModel.bad".
        string damaged = store.GetString("DiaryModel")[..^24];
        store.SetString("DiaryModel", damaged);
        using (var game = new TestGame(store))
        {
            Assert.Equal(["first"], DiaryModel.Instance.Data.Pages);
            Assert.Equal(["first", "second"], OtherModel.Instance.Data.Pages);
            Assert.Single(game.LoggedProblems);
        }
        Assert.Equal(damaged, store.GetString("DiaryModel.bad"));
    }
}
