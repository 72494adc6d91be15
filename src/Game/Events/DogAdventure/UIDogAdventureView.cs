/*
 * Lays labels, a button and the puppy over a path seen in perspective, with FenceLane turning
 * places on the path into offsets on the page and Trail shrinking what lies further ahead.
 */
namespace Tumbletray.Game;

/// <summary>The puppy's way home between the fences, seen from the flagstone on which it sits.</summary>
public sealed class UIDogAdventureView : UIPage
{
    public UIDogAdventureView() : base("dogpath", 0xF29F05, "", EventSample.SecondsLeft, EventSample.Help)
    {
        // Four flagstones are labelled from the puppy's own: with Level 4 they read Lv4 to Lv7.
        Content =
        [
            .. Enumerable.Range(0, 4).Select(ahead => new Label($"Lv{DogSample.Level + ahead}", Lettering.Over(0x7A4A1C) with { Size = 62 * Trail.SizeOf(ahead) })
            {
                // Labels sit left of the stone for even steps and right for odd ones, and their
                // shift scales with the stone.
                Offset = FenceLane.SpotOf(FenceLane.StoneAt(ahead) + new Vector3(ahead % 2 == 0 ? -0.4f : 0.42f, 0, 0.66f) * Trail.SizeOf(ahead)),
            }),
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190) },
            Puppy(),
        ];
        Title.Children = [EventSample.Title("Puppy's Way Home", Accent)];
    }

    static RectNode Puppy() => new()
    {
        Offset = FenceLane.SpotOf(FenceLane.StoneAt(0)),
        Children =
        [
            new Image(Bits.Glow) { Size = new(420, 170), Tint = new(0.25f, 0.12f, 0.1f, 0.75f) },
            new Image(Things.Portrait("puppy", 500, Things.From(20, 20))) { Pivot = new(0.5f, 0.09f) }.Stretch(pause: 3.2f),
        ],
    };

    [PictureScene("dog-path")]
    static void Picture(Host host) => EventScenes.Show<UIDogAdventureView>(host);
}
