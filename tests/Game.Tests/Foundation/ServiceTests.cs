/*
 * Takes one service through two games on the same store, first without a cloud and then with one
 * in memory. The answers of all calls are collected in one list and compared at the end, so their
 * order matters.
 */
namespace Tumbletray.Game.Tests;

public class ServiceTests
{
    public class CardData
    {
        public string Name { get; set; } = "nobody";
        public int Level { get; set; } = 1;
    }

    class CardService : BaseService<CardService, CardData>
    {
        public override void Init()
        {
            CloudPath = "cards";
            CloudDoc = "mine";
        }

        public override void InitData() => Data = new();
    }

    class MemoryCloud : CloudDao
    {
        readonly Dictionary<string, string> documents = [];

        public void save(string path, string doc, string json, Action<int, string>? onDone)
        {
            documents[path + doc] = json;
            onDone?.Invoke(0, "saved");
        }

        /// <summary>
        /// Answers with the changes it was sent but stores nothing, so the cloud keeps the document
        /// from the last save.
        /// </summary>
        public void upd(string path, string doc, string json, Action<int, string>? onDone) => onDone?.Invoke(0, json);

        public void Get<D>(string path, string doc, Action<D?> onLoaded, Action<int, string>? onFailed) =>
            onLoaded(documents.TryGetValue(path + doc, out string? json) ? JsonUtil.FormatJson<D>(json) : default);
    }

    [Fact]
    public void ServiceSavesItsRecordLocallyAndInTheCloud()
    {
        List<(int, string)> answers = [];
        void Answer(int code, string message) => answers.Add((code, message));
        var store = new PreferenceStore();
        using (new TestGame(store))
        {
            CardService.Instance.SyncLocalAndCloud(Answer);
            // Only the named field changes, so Name keeps its default.
            CardService.Instance.Upd(new() { ["Level"] = 7 }, Answer);
        }
        using (new TestGame(store))
        {
            var card = CardService.Instance;
            Assert.Equal("nobody", card.Data!.Name);
            Assert.Equal(7, card.Data.Level);
            AppSettings.Instance.cloudDao = new MemoryCloud();
            card.SyncLocalAndCloud(Answer);
            card.Upd(new() { ["Level"] = 8 }, Answer);
            // The cloud still holds level 7, as upd stored nothing. Loading it replaces the local
            // 8.
            card.SyncCloudAndLocal(Answer);
            Assert.Equal(7, card.Data.Level);
        }
        Assert.Equal([(-1, "is not dao"), (0, "Ok"), (0, "saved"), (0, """{"Level":8}"""), (0, "OK")], answers);
    }
}
