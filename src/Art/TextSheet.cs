/*
 * Fills a tall screen with one row for each language and a last row of numbers, for comparing
 * fonts, sizes and line breaks. Show walks through the samples and adds three cells to each row:
 * the title on a button skin, the sentence on a card and the title again straight on the
 * background. Each cell holds a Sample, which lays out its text for the row's language, while the
 * numbers use ordinary labels.
 */
namespace Tumbletray.Art;

/// <summary>A picture scene with the same sentences in all languages, to see whether they look alike.</summary>
static class TextSheet
{
    /// <summary>
    /// The order sets the row and, by its index, the button colour. Sentences contain a colour tag,
    /// so markup is tested too, and the Arabic and Persian ones include a Latin name to mix both
    /// writing directions. Another language needs a larger divisor in rowHeight.
    /// </summary>
    static readonly (string Language, string Title, string Sentence)[] samples =
    [
        ("en", "Level 12 complete!", "Tap three alike to clear them from the tray. <color=#E0453A>3:42</color> left!"),
        ("zh-Hans", "第12关完成！", "点击三个相同的物品，把它们从托盘中清除。还剩 <color=#E0453A>3:42</color>！"),
        ("zh-Hant", "第12關完成！", "點擊三個相同的物品，把它們從托盤中清除。還剩 <color=#E0453A>3:42</color>！"),
        ("ja", "レベル12クリア！", "同じものを3つタップしてトレイから消しましょう。残り<color=#E0453A>3:42</color>です！"),
        ("ko", "레벨 12 완료!", "같은 물건 세 개를 눌러 쟁반에서 없애세요. <color=#E0453A>3:42</color> 남았어요!"),
        ("th", "ผ่านด่าน 12 แล้ว!", "แตะของที่เหมือนกันสามชิ้นเพื่อเก็บออกจากถาด เหลือเวลา <color=#E0453A>3:42</color>"),
        ("ar", "اكتمل المستوى 12!", "اضغط على ثلاثة أشياء متشابهة لإزالتها من الصينية. بقي <color=#E0453A>3:42</color> مع Anna (فريق)!"),
        ("fa", "مرحله ۱۲ تمام شد!", "روی سه چیز یکسان بزنید تا از سینی پاک شوند. <color=#E0453A>۳:۴۲</color> مانده با Anna!"),
        ("ru", "Уровень 12 пройден!", "Нажмите на три одинаковых предмета, чтобы убрать их с подноса. Осталось <color=#E0453A>3:42</color>!"),
        ("vi", "Hoàn thành cấp độ 12!", "Chạm vào ba vật giống nhau để dọn chúng khỏi khay. Còn <color=#E0453A>3:42</color>!"),
        ("pl", "Poziom 12 ukończony!", "Dotknij trzech takich samych rzeczy, żeby zniknęły z tacki. Źrebię ma <color=#E0453A>3:42</color>!"),
        ("tr", "Seviye 12 tamamlandı!", "Aynı üç eşyaya dokun, tepsiden kaldır. İğne ve çığ, <color=#E0453A>3:42</color> kaldı!"),
        ("de", "Level 12 geschafft!", "Tippe drei gleiche Dinge an, um sie vom Tablett zu räumen. Noch <color=#E0453A>3:42</color>!"),
        ("fr", "Niveau 12 terminé !", "Touchez trois objets identiques pour les retirer du plateau. Reste <color=#E0453A>3:42</color> !"),
        ("es", "¡Nivel 12 completado!", "Toca tres cosas iguales para quitarlas de la bandeja. ¡Quedan <color=#E0453A>3:42</color>!"),
        ("pt", "Nível 12 concluído!", "Toque em três coisas iguais para tirá-las da bandeja. Restam <color=#E0453A>3:42</color>!"),
        ("it", "Livello 12 completato!", "Tocca tre cose uguali per toglierle dal vassoio. Restano <color=#E0453A>3:42</color>!"),
        ("nl", "Level 12 voltooid!", "Tik op drie dezelfde dingen om ze van het blad te halen. Nog <color=#E0453A>3:42</color>!"),
        ("id", "Level 12 selesai!", "Ketuk tiga benda yang sama untuk membersihkannya dari nampan. Sisa <color=#E0453A>3:42</color>!"),
    ];

    [PictureScene("text")]
    static void Show(Host host)
    {
        // Gives 108. The 19 languages take 2052 of the 2160 units, which leaves exactly one row
        // for the numbers.
        const float rowHeight = 2160f / 20; // 19 languages, and a row of numbers
        // Added first so that it lies behind the rows.
        host.Screen.Add(new ColourRect(0x8FCBFB));
        for (int i = 0; i < samples.Length; i++)
        {
            var (language, title, sentence) = samples[i];
            var (skin, textStyle) = (i % 3) switch
            {
                0 => ButtonStyle.Green,
                1 => ButtonStyle.Orange,
                _ => ButtonStyle.Purple,
            };
            // The row's middle, measured from the top: 54 for the first and 1998 for the last.
            float y = (i + 0.5f) * rowHeight;
            // The three columns span 10 to 460, 470 to 840 and 850 to 1070, so they fit a width of
            // 1080 with gaps of 10.
            Add(x: 10, width: 450, skin, title, textStyle with { Size = 46 }, TextAlign.Centre);
            Add(x: 470, width: 370, Skins.Card, sentence, TextStyles.OnPanel with { Size = 28 }, TextAlign.Start);
            Add(x: 850, width: 220, background: null, title, TextStyles.OnScene with { Size = 30 }, TextAlign.Centre);

            // Takes y and language from the current row, so calls only state what differs between
            // columns.
            void Add(float x, float width, Sprite? background, string text, TextStyle style, TextAlign align)
            {
                // Y points upwards, hence the minus sign below a top anchor. The pivot is the
                // middle of the left edge, to match y as the row's middle. Taking 8 off the height
                // keeps rows apart.
                var cell = new RectNode { Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Offset = new(x, -y), Size = new(width, rowHeight - 8) };
                if (background is not null) cell.Add(new Image(background) { Anchor = Anchor.Fill });
                // Must have the same measurements as the Sample's Size below, because the layout
                // knows only this frame and not the node.
                var frame = new TextFrame { Width = width - 30, Height = rowHeight - 40, Align = align, SmallestSize = 12, Language = language };
                cell.Add(new Sample(text, style, frame) { Size = new(width - 30, rowHeight - 40), Offset = new(0, 5) });
                host.Screen.Add(cell);
            }
        }
        // Stands on the bottom edge and fills the row that the languages leave free.
        var counters = host.Screen.Add(new RectNode { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(1080, rowHeight) });
        string[] numbers = ["1 240", "3:42", "+200", "2/5", "x3", "98%"];
        for (int i = 0; i < numbers.Length; i++)
        {
            var style = TextStyles.OnScene with { Size = 54 };
            // Offsets run from -440 to 435 in steps of 175, 5 more than a label's width. IsCounter
            // alternates, so that both ways of setting digits appear side by side.
            counters.Add(new Label(numbers[i], style) { IsCounter = i % 2 == 0, Size = new(170, rowHeight), Offset = new(i * 175 - 440, 0) });
        }
    }

    /// <summary>Text in another language than the interface's.</summary>
    sealed class Sample(string text, TextStyle style, TextFrame frame) : RectNode
    {
        /// <summary>
        /// Laid out once on creation; resizing the node later doesn't break the lines anew.
        /// </summary>
        readonly TextLayout layout = new(text, style, frame);

        /// <summary>
        /// Passes the top left corner, which has the largest y because y points upwards.
        /// </summary>
        protected override void OnDraw(Painter painter) => layout.Draw(painter, new(Area.Min.X, Area.Max.Y), Colour.White);
    }
}
