/*
 * Supplies the fixed text from which simulated players and their teams get their identity: real
 * first names by country, made-up nicknames, and team names with sizes and descriptions.
 * Everything is built once when the class is first used, and there is no random choice here: the
 * caller passes a number or an index, and the same number gives the same name as long as the
 * tables stay unchanged. Both team tables run from the largest team to the smallest, with 300
 * seats in the 40 small teams and 550 in the 12 large ones. These sizes match the list in Settlers
 * position by position, so a change in one place needs the same change in the other.
 */
namespace Tumbletray.Services;

/// <summary>The names and countries of simulated players, and their teams.</summary>
static class Names
{
    /// <param name="Zone">Hours ahead of UTC. Simulated players play by day.</param>
    /// <param name="NameList">The players' names, separated by spaces.</param>
    public sealed record Country(string Geo, int Zone, string NameList)
    {
        /// <summary>
        /// Split once, when the entry is created, so later reads share one array. Each single space
        /// separates two names: a name can't contain one, which is why "NonnaPia" and "DonaLu" are
        /// written together, and a doubled space would add an empty name. A copy made by "with"
        /// keeps this array even if it gets a different NameList, because the initializer doesn't
        /// run again.
        /// </summary>
        public string[] PlayerNames { get; } = NameList.Split(' ');
    }

    /// <summary>
    /// Each entry has 19 names, 304 in all, and no name occurs twice within a country. Keep the
    /// codes as two capital letters, the form that Settlers.Welcome demands of a real player's
    /// country. The zone is one fixed whole number of hours for the entire country, so summer time
    /// isn't considered. Only the reference is read-only: code that writes to an element changes it
    /// for all users of the table.
    /// </summary>
    public static readonly Country[] Countries =
    [
        new("US", -6, "Emma Mason Harper Tyler Grace Logan Riley Hannah Brooke Wyatt Paige Dylan Molly Jesse Carol Marcus June Randy Kelsey"),
        new("GB", 0, "Poppy Alfie Imogen Nigel Freya Rupert Tilly Callum Maisie Ewan Bronwen Archie Rosie Gareth Elspeth Toby Winnie Declan Hattie"),
        new("DE", 1, "Anneke Jonas Lotte Moritz Greta Klaus Frieda Ben Heike Sven Mila Uwe Katrin Emil Birgit Till Nele Rainer Jule"),
        new("FR", 1, "Camille Hugo Manon Luc Chloé Bastien Margot Rémi Sylvie Théo Colette Yann Inès Pascal Élodie Gaël Odile Marius Zoé"),
        new("ES", 1, "Lucía Pablo Carmen Iker Noa Álvaro Pilar Jordi Marta Rubén Inma Sergio Alba Paco Nerea Asier Rocío Dani Vega"),
        new("IT", 1, "Giulia Matteo Chiara Enzo Bianca Dario Fiorella Luca NonnaPia Ettore Serena Ivo Ginevra Tommaso Lia Renzo Alessia Nico Piera"),
        new("BR", -3, "Bia Thiago Larissa Caio DonaLu Renan Yasmin Murilo Jussara Igor Tainá Leandro Clarice Otávio Nanda Wesley Iara Beto Rafa"),
        new("PL", 1, "Kasia Tomek Zosia Bartek Ola Wojtek Magda Kuba Basia Staszek Hania Mirek Ewa Olek Gosia Piotrek Iga Janek Renata"),
        new("RU", 3, "Оля Дима Катя Миша Света Костя Аня Паша Лена Женя Маша Витя Нина Рома Тоня Саша Вера Гоша Даша"),
        new("TR", 3, "Elif Emre Zeynep Kerem Defne Cem Ayla Burak Nazlı Ozan Selin Tolga Gül Deniz Melis Ufuk Esra Baran Pınar"),
        new("JP", 9, "Haru Yuki Sora Mei Kenta Aoi Rin Takumi Hina Shun Nana Kaito Emi Ryo Momo Daiki Saki Jun Chie"),
        new("KR", 9, "Minji Joon Sua Hyun Yuna Taeho Bora Jiwoo Eunji Seojun Nari Dohyun Hana Kyu Soomin Woojin Ara Sangho Dami"),
        new("ID", 7, "Putri Budi Sari Agus Dewi Rizky Wulan Bayu Intan Joko Ayu Dimas Ratna Eko Citra Yoga Mega Hendra Lestari"),
        new("MX", -6, "Ximena Memo Lupita Betito Fernanda Chava Regina Toño Itzel Poncho Abril Nacho Maribel Rodrigo Paty Kike Jimena Lalo Chelo"),
        new("SE", 1, "Elsa Axel Maja Olle Signe Nisse Ebba Viggo Gunilla Love Tuva Lasse Astrid Melker Ylva Hampus Wilma Bosse Saga"),
        new("CA", -5, "Avery Félix Juniper Liam MapleSue Étienne Skye Owen Noémie Curtis Willa Gavin Delphine Reid Nova Bryce Odette Finn Marguerite"),
    ];

    /// <summary>
    /// Nickname takes the remainder of its number by this length as the index here, so neighbouring
    /// numbers get different adjectives. Number 13 gives 13 % 12 = 1, "Sunny", and the animal (13 /
    /// 12 + 13) % 12 = 2, "Finch": "SunnyFinch". The number must not be negative, because a
    /// negative remainder is no valid index. Reordering or resizing either list gives existing
    /// numbers other nicknames.
    /// </summary>
    static readonly string[] adjectives = ["Sleepy", "Sunny", "Lucky", "Tiny", "Fuzzy", "Brave", "Mellow", "Zippy", "Cosy", "Salty", "Merry", "Nimble"];
    /// <summary>
    /// The quotient in the index moves the animal on by one after each round of adjectives: 0 is
    /// "SleepyOtter", 12 is "SleepyBadger". With twelve words in both lists, the numbers 0 to 143
    /// give 144 different nicknames, and 144 begins again with "SleepyOtter". The lengths matter
    /// together: with a thirteenth animal, the index would come out the same in every round, so
    /// each adjective would have just one animal and only twelve nicknames would remain.
    /// </summary>
    static readonly string[] animals = ["Otter", "Badger", "Finch", "Panda", "Walrus", "Gecko", "Moose", "Puffin", "Koala", "Hamster", "Robin", "Llama"];

    /// <summary>Returns a nickname, for players from countries that aren't in the list above and for some of the others.</summary>
    public static string Nickname(int number) => adjectives[number % adjectives.Length] + animals[(number / adjectives.Length + number) % animals.Length];

    /// <param name="Size">The number of members at the start.</param>
    public sealed record Team(string Name, int Size, string Description);

    /// <summary>Most teams are small.</summary>
    public static readonly Team[] SmallTeams =
    [
        new("Maple Street", 18, "Neighbours who play after dinner. Everybody is welcome."),
        new("The Tidy Trays", 16, "We help each other with lives every day."),
        new("Midnight Crew", 15, "Can't sleep? Neither can we."),
        new("Sunday Bakers", 12, "Cake first, then one more level."),
        new("Seven Alike", 12, "Active players, please. We always fill the chests."),
        new("Cat Lap Club", 11, "You play with one hand because of the cat? Join us."),
        new("Marble Run", 11, "Friendly, quick with hearts, no pressure."),
        new("Grandmas Attic", 10, "Full of treasures and good manners."),
        new("Coffee n Clay", 10, "Morning people. Say hello and send a heart."),
        new("Lost Socks", 10, "We find everything but the second sock."),
        new("Puddle Jumpers", 9, "Families and friends from all over."),
        new("Golden Acorns", 9, "Aiming for the top of the board, one win at a time."),
        new("Kettle Club", 9, "Tea, levels, more tea."),
        new("Night Bus", 8, "We play on the way home."),
        new("Button Box", 8, "Calm team with a big heart."),
        new("Team Marmalade", 8, "Sticky fingers, steady hands."),
        new("Lanterns", 8, "There is always somebody awake here."),
        new("Wobbly Towers", 7, "We laugh about lost levels and try again."),
        new("Paper Boats", 7, "New players are welcome, we answer questions."),
        new("Garden Gnomes", 7, "Small, cheerful and hard to beat."),
        new("Los Tranquilos", 7, "Sin prisa, pero sin pausa."),
        new("Die Kramkiste", 6, "Gemütlich, hilfsbereit, gern auch neu hier."),
        new("Les Bricoleurs", 6, "On s'aide et on rigole."),
        new("Pszczoły", 6, "Gramy codziennie i wysyłamy serca."),
        new("Тихий двор", 6, "Играем вечером, помогаем сразу."),
        new("Turma do Café", 6, "Um café, uma fase e muitas vidas."),
        new("I Gatti Sazi", 5, "Si gioca dopo pranzo."),
        new("Fika", 5, "Kaffe, bulle och en bana till."),
        new("Çay Saati", 5, "Bir bardak çay, bir bölüm daha."),
        new("Haru Friends", 5, "Gentle people, quick hearts."),
        new("Hujan Sore", 5, "Main santai, saling bantu."),
        new("Quiet Storm", 4, "Few words, many wins."),
        new("Peanut Gallery", 4, "Commentary included."),
        new("Blue Umbrella", 4, "For rainy days and hard levels."),
        new("Snail Express", 4, "Slow but sure."),
        new("Pancake Stack", 4, "Always one more on top."),
        new("Odd Drawer", 4, "Nobody knows what's in it. We like it that way."),
        new("Lighthouse", 3, "We keep the chat lit."),
        new("Three Pebbles", 3, "Just a few friends. Room for more."),
        new("Hammock Union", 3, "Weekend players."),
    ];

    /// <summary>The teams at the top of the leaderboards. They are full or nearly full.</summary>
    public static readonly Team[] LargeTeams =
    [
        new("High Shelf", 50, "Reached by those who play every day."),
        new("Crown Jewelers", 50, "Patience, polish, first place."),
        new("Morning Tide", 50, "We win before breakfast."),
        new("The Clockwork", 49, "Every wheel turns every day."),
        new("Velvet Hammers", 48, "Soft words, hard levels."),
        new("Northern Lamp", 47, "Long nights, long streaks."),
        new("Silver Spoons", 46, "Good manners and better trays."),
        new("Swift Needles", 44, "We find it in the haystack."),
        new("Old Harbour", 43, "Many have sailed from here."),
        new("Paper Dragons", 42, "Folded neatly, breathing fire."),
        new("Stone Bridge", 41, "Built slowly, holds for ever."),
        new("Corner Shop", 40, "Open late, always busy."),
    ];
}
