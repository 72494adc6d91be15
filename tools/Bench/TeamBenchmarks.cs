using Tumbletray.Game;
using Tumbletray.Sdk;

namespace Tumbletray.Tools;

/// <summary>Rows of every height come and go.</summary>
class ChatScrollBenchmark() : FrameBenchmark("team: a frame while 1000 messages scroll by", "team-chat-long", 300)
{
    int frames;

    public override void Run()
    {
        if (frames++ % 20 == 0) Host.Input.Wheel(default, frames % 400 < 200 ? 2 : -2);
        Frame();
    }
}

/// <summary>It has to be on the screen in the frame in which it comes.</summary>
class ChatLineBenchmark() : FrameBenchmark("team: a new line among 1000 messages", "team-chat-long", 60)
{
    int lines;

    public override void Prepare() => Frame();

    public override void Run()
    {
        ((MessageListener)TeamChat.Instance).onReceived(new($$"""
            {"userName": "Anna", "userIcon": "7", "Content": "Good morning everybody, this is line {{lines++}} of today", "TextType": 0}
            """)
        {
            fid = "anna", ctime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), msgState = MessageState.SEND_SUCCESS,
        });
        Frame();
    }
}
