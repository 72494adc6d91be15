/*
 * Writes records into a PreferenceStore, lets the game load them and compares the result. The
 * store outlives each TestGame, so a test can prepare it in one game and start the next on it.
 * SavingModels lists the models of the current game, which supply the keys, and Read loads a
 * record the way its model's type requires.
 */
using Newtonsoft.Json.Linq;

namespace Tumbletray.Game.Tests;

/// <summary>
/// Tests that old saves stay readable. records.json contains every record with a value for each member. Add new members there. Renaming or
/// removing a member would lose what players have saved in it.
/// </summary>
public class RecordTests
{
    readonly PreferenceStore store = new();

    [Fact]
    public void EveryRecordIsReadAndWrittenWithoutLoss()
    {
        using var game = new TestGame(store);
        var saved = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Player", "records.json")));
        foreach (dynamic model in SavingModels)
        {
            // The models have different generic base types, so the key is fetched through dynamic.
            string key = model.GetLocalDataKey();
            var record = saved[key];
            Assert.True(record is not null, $"{key} is missing among the known records.");
            store.SetString(key, SavedText.Serialize(record));
            var read = Read((object)model, key);
            Assert.True(JToken.DeepEquals(record, read), $"{key} was\n{record}\nand became\n{read}\nAdd new members to records.json.");
            // What has been checked is taken out, so a record whose model no longer exists is left
            // over and fails the last assertion.
            saved.Remove(key);
        }
        Assert.Empty(saved.Properties().Select(static record => record.Name));
    }

    /// <summary>The models that save a record. Some models that only offer something don't.</summary>
    static IEnumerable<object> SavingModels =>
        GameController.Instance.Models.Select(static model => model()).Where(static model => model.GetType().GetProperty("Data") is not null);

    static JToken Read(object model, string key)
    {
        // The record type is the second type argument of the base class. A saving model therefore
        // has to derive directly from that generic class.
        var recordType = model.GetType().BaseType!.GetGenericArguments()[1];
        object? read = typeof(SavedText).GetMethod(nameof(SavedText.Load))!.MakeGenericMethod(recordType).Invoke(null, [key]);
        return JToken.Parse(JsonUtil.ToJson(read));
    }

    [Fact]
    public void RestartChangesNoRecord()
    {
        // Both starts see the same fixed time, so saved times can't differ between them.
        var now = DateTimeOffset.Now;
        Dictionary<string, string> Start()
        {
            using var game = new TestGame(store, () => now);
            game.StartUp();
            Assert.Empty(game.LoggedProblems);
            // These two values would differ from start to start, so they are set to fixed ones
            // before the store is read.
            PlayerHistory.Instance.GameStartsToday = 1;
            PlayerHistory.Instance.TotalOnlineTime = 0;
            return store.Keys.ToDictionary(key => key, key => store.GetString(key));
        }
        var first = Start();
        var second = Start();
        // Finds records that the second start changed or added. The count below then also rules
        // out that one was lost.
        Assert.Empty(second.Where(record => first.GetValueOrDefault(record.Key) != record.Value).Select(static record => record.Key));
        Assert.Equal(first.Count, second.Count);
    }

    /// <summary>A number or a text is valid JSON, but not a record. It is set aside, and the model starts with a new record.</summary>
    [Theory]
    [InlineData("5")]
    [InlineData("\"text\"")]
    public void LevelStartsEvenIfEveryRecordIsANumberOrText(string value)
    {
        string[] keys;
        // This game exists only to supply the keys. The broken records are written while it runs,
        // and the next game is the one that loads them.
        using (new TestGame(store))
        {
            keys = [.. SavingModels.Select(static model => (string)((dynamic)model).GetLocalDataKey())];
            foreach (string key in keys) store.SetString(key, SavedText.Serialize(JToken.Parse(value)));
        }
        using var game = new TestGame(store);
        game.StartUp();
        UserModel.Instance.SetLevel(14, RunningLevel.StartAttempt);
        var level = RunningLevel.Instance;
        Assert.True(game.Driver.RunUntil(() => level.CanPickObjects), string.Join('\n', game.LoggedProblems));
        Assert.All(keys, key => Assert.True(store.Has(key + ".bad"), $"{key} wasn't set aside."));
    }

    [Fact]
    public void UnknownAndInvalidValuesAreDroppedWithoutLosingTheRecord()
    {
        using (new TestGame(store))
        {
            void Save(string key, string json) => store.SetString(key, SavedText.Serialize(JToken.Parse(json)));
            // Only gold and the name are valid here. The assertions expect level 0 to become 1,
            // power -2 and the text for star to become 0, and MaxPower to be positive.
            Save("UserModel", """{"userName": "Mia", "lv": 0, "gold": 70, "power": -2, "star": "many", "MaxPower": 0}""");
            // The unknown entry and the unknown ItemType are dropped, but the 9 magnets beside
            // that type must survive.
            Save("LevelItemModel", """
                {
                    "ItemDatas": {"LevelItemType_Later": {"LevelItemNum": 4}, "LevelItemType_Magnet": {"ItemType": "Later", "LevelItemNum": 9}},
                    "DoubleCollectEndTime": 5
                }
                """);
            // The text "12" is read as a number, and starting the game counts one more day, which
            // gives the 13 below.
            Save("CommonModel", """{"IsNewPlayer": null, "LoginDay": "12"}""");
            store.SetInt("LanguageKeyLanguage", 20);
        }
        using var game = new TestGame(store);
        game.StartUp();
        var user = UserModel.Instance;
        Assert.Equal("Mia", user.Name);
        Assert.Equal(1, user.CurLevel);
        Assert.Equal(70, user.Coin);
        Assert.Equal(0, user.Lives);
        Assert.Equal(0, user.Star);
        Assert.True(user.MaxLives > 0);
        Assert.Equal(9, BoosterModel.Instance.CountOf(Booster.Magnet));
        Assert.Equal(5, BoosterModel.Instance.Data.DoubleCollectEndTime);
        Assert.Equal(13, PlayerHistory.Instance.DaysPlayed);
        Assert.Equal(I18N.DeviceLanguage, I18N.Language);
        // Bad values inside a readable record must not cause the whole record to be set aside.
        Assert.DoesNotContain(store.Keys, key => key.EndsWith(".bad", StringComparison.Ordinal));
    }
}
