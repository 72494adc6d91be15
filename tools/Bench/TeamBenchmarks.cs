using Tumbletray.Game;
using Tumbletray.Sdk;

namespace Tumbletray.Tools;

/// <summary>Measures scrolling through rows of different heights.</summary>
class ChatScrollBenchmark() : FrameBenchmark("team: a frame while 1000 messages scroll by", "team-chat-long", 300)
{
    int frames;

    public override void Run()
    {
        Host.Input.ScrollWheel(default, new(0, frames++ % 400 < 200 ? 0.1f : -0.1f));
        RunFrame();
    }
}

/// <summary>A new message has to be on the screen in the frame in which it arrives.</summary>
class ChatLineBenchmark() : FrameBenchmark("team: a new line among 1000 messages", "team-chat-long", 60)
{
    int lines;

    public override void Prepare() => RunFrame();

    public override void Run()
    {
        ((MessageListener)TeamChat.Instance).onReceived(new($$"""
            {"userName": "Anna", "userIcon": "7", "Content": "Good morning everybody, this is line {{lines++}} of today", "TextType": 0}
            """)
        {
            fid = "anna", ctime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), msgState = MessageState.SEND_SUCCESS,
        });
        RunFrame();
    }
}
