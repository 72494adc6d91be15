/*
 * Holds the lines that simulated players can write in the chat, and picks the set that answers a
 * given message. RepliesTo tests the words of the message through HasWord and returns a whole
 * array, so the choice of one entry is left to the caller. In the replies and welcomes, {0} marks
 * where a name has to be formatted in.
 */
namespace Tumbletray.Services;

/// <summary>The chat messages of simulated players.</summary>
static class ChatTexts
{
    /// <summary>
    /// These have no {0}, so they can be sent without formatting. A new one must make sense without
    /// any message before it.
    /// </summary>
    public static readonly string[] SmallTalk =
    [
        "good morning everyone", "one more level, then dinner. Maybe two", "finally beat that one!", "who else plays on the bus?",
        "the cat sat on my screen and won the level", "three losses in a row, I need a biscuit", "that was close, 2 seconds left",
        "my tray is full again", "anyone else saving the magnets?", "I always lose the teapots in the pile",
        "just got five in a row :)", "the hard ones are really hard today", "coffee break = level break", "who ate all the hearts?",
        "I love this team", "ok last one, I promise", "the music is stuck in my head", "lunch break!", "undo saved me again",
        "look under the big things first, it helps", "my grandson is faster than me", "did you see the new event?",
        "almost at the next chest", "good night, see you tomorrow", "rainy day here, perfect for this", "how is everybody doing?",
        "I clear the small things first", "phew", "got it at the last second!", "lightning at the start is the best",
        "keep going team!", "we are climbing", "new record for me today", "why are there always two socks and never the third",
        "that level took me eight tries", "hearts sent to everybody who asked", "wow, what a pile", "my tea got cold",
        "took a day off and missed you all", "let's fill the chest this week",
    ];

    /// <summary>
    /// Not every entry contains {0}; string.Format accepts that and ignores the unused name.
    /// </summary>
    public static readonly string[] Welcome =
        ["Welcome {0}!", "Hi {0}, good to have you here", "Hello {0}!", "A new face! Hi {0}", "Welcome! Just ask when you need hearts"];

    public static readonly string[] Greetings = ["hi {0}!", "hello!", "hey {0}, how are you?", "hi there :)"];

    /// <summary>
    /// Checked before greetings, so "Hi, thanks!" gets one of these.
    /// </summary>
    public static readonly string[] RepliesToThanks = ["any time!", "you're welcome", "that's what we're here for", "sure thing {0}"];

    /// <summary>
    /// The fallback for any text without a known word, even an empty one, so each entry must suit
    /// almost any message.
    /// </summary>
    public static readonly string[] Agreement = ["haha yes", "same here", "so true", ":)", "good one {0}", "I know that feeling"];

    /// <summary>Returns the replies that fit a chat message.</summary>
    public static string[] RepliesTo(string text) =>
        HasWord(text, "thank", "thx", "danke", "merci", "gracias") ? RepliesToThanks
        : HasWord(text, "hi", "hello", "hey", "hallo", "morning", "evening") ? Greetings
        : Agreement;

    /// <summary>
    /// Ignores case. Starts of up to three letters must be the whole word: "Thx!" is split into
    /// "Thx" and matches "thx", but "heya" doesn't match "hey".
    /// </summary>
    static bool HasWord(string text, params ReadOnlySpan<string> starts)
    {
        // Other characters stay in the word, so "thanks:)" still matches "thank", while "hi:)"
        // doesn't match "hi".
        foreach (string word in text.Split([' ', ',', '!', '.', '?'], StringSplitOptions.RemoveEmptyEntries))
            foreach (string start in starts)
                // "thanks" counts as "thank", but "hill" doesn't count as "hi".
                if (word.StartsWith(start, StringComparison.OrdinalIgnoreCase) && (start.Length > 3 || word.Length == start.Length)) return true;
        return false;
    }
}
