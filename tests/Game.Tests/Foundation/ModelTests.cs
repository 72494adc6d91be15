namespace Tumbletray.Game.Tests;

public class DiaryData
{
    public List<string> Pages { get; set; } = ["first"];
    public Dictionary<int, int> Moods { get; } = [];
    public string? Owner { get; set; } = "nobody";
    public DayOfWeek Day { get; set; }
}

public class DiaryModel : BaseModel<DiaryModel, DiaryData>
{
    public void Write(string page)
    {
        Data.Pages.Add(page);
        SaveData();
    }
}

public class OtherModel : BaseModel<OtherModel, DiaryData>;

public class ModelTests
{
    readonly PreferenceStore store = new();

    /// <summary>Plays a game from its start to its end on the same saved state.</summary>
    void Play(Action<Driver> moves)
    {
        using var host = new Host(new() { Store = store });
        moves(new(host));
    }

    [Fact]
    public void ARecordIsThereAgainAfterARestart()
    {
        Play(game =>
        {
            DiaryModel.Instance.Write("second");
            DiaryModel.Instance.Data.Owner = null;
            DiaryModel.Instance.Data.Moods[3] = 4;
            game.Frames(1);
        });
        Assert.DoesNotContain("second", store.GetString("DiaryModel"));
        Play(_ =>
        {
            var diary = DiaryModel.Instance.Data;
            Assert.Equal(["first", "second"], diary.Pages);
            Assert.Equal(4, diary.Moods[3]);
            Assert.Equal("nobody", diary.Owner);
        });
    }

    [Fact]
    public void AnUnreadableRecordCostsOnlyItself()
    {
        Play(_ =>
        {
            DiaryModel.Instance.Write("second");
            OtherModel.Instance.SaveData();
        });
        string whole = store.GetString("DiaryModel");
        store.SetString("DiaryModel", whole[..^24]);
        Play(_ =>
        {
            Assert.Equal(["first"], DiaryModel.Instance.Data.Pages);
            Assert.Equal(["first"], OtherModel.Instance.Data.Pages);
        });
        Assert.Equal(whole[..^24], store.GetString("DiaryModel.bad"));
        Assert.False(store.Has("OtherModel.bad"));
    }
}
