/*
 * Times 1000 requests to AssetLoader together with the frame that follows them.
 */
using Tumbletray.Game;

namespace Tumbletray.Tools;

class PoolBenchmark() : GameBenchmark("assets: lend and return 1000 effects")
{
    public override void Run()
    {
        for (int i = 0; i < 1000; i++) AssetLoader.Instance.LoadMergeEffect(ResManager.Instance.ReturnToPool);
        Host.RunFrame(0.016f);
    }
}

class IconBenchmark() : GameBenchmark("assets: set 1000 icons")
{
    readonly Image icon = new();

    public override void Run()
    {
        // Alternating between two icons means that no call asks for the icon set just before.
        for (int i = 0; i < 1000; i++) AssetLoader.Instance.LoadCommonIcon(icon, i % 2 == 0 ? "ui_lobby_gold" : "ui_gh_gicon_7");
        Host.RunFrame(0.016f);
    }
}
