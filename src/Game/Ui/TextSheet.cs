namespace Tumbletray.Game;

/// <summary>The picture scene of the texts.</summary>
static class TextSheet
{
    /// <summary>Shows the longest texts in the machine's language, to check that they fit on buttons and cards.</summary>
    [PictureScene("texts")]
    static void Picture(Host host)
    {
        // Replaces {0} in texts that have a value.
        const int sampleValue = 12;
        LanguageController.Instance.LoadLanguageConfigs();
        // The table is loaded on a later frame, which counts as a change of the language.
        I18N.ListenLanguageChanged(() =>
        {
            var longestFirst = LanguageController.Instance.Rows.OrderByDescending(row => row[I18N.Language].Length).ToArray();
            var buttonTexts = longestFirst.Where(row => row.En.Length <= 16);
            host.Screen.Children =
            [
                new Image(Skins.Panel) { Inset = new(10, 10) },
                .. buttonTexts.Take(33).Select((row, i) =>
                    PlaceSample(i, columns: 3, height: 130, top: 30, new Image(Skins.GreenButton),
                        new TextI18N(row.KeyString, TextStyles.OnGreen with { Size = 44 }, sampleValue))),
                .. longestFirst.Take(8).Select((row, i) =>
                    PlaceSample(i, columns: 2, height: 150, top: 1480, new Image(Skins.Card),
                        new TextI18N(row.KeyString, TextStyles.OnPanel with { Size = 36 }, sampleValue))),
            ];
        });
    }

    static RectNode PlaceSample(int index, int columns, float height, float top, Image skin, TextI18N text)
    {
        var size = new Vector2(1020f / columns, height);
        skin.Anchor = Anchor.TopLeft;
        skin.Pivot = new(0, 1);
        skin.Size = size - new Vector2(12, 12);
        skin.Offset = new(36 + index % columns * size.X, -top - index / columns * size.Y);
        text.Inset = new(26, 14);
        skin.Add(text);
        return skin;
    }
}
