namespace Tumbletray.Services;

/// <summary>The names and countries of simulated players, and the names of their teams.</summary>
static class Names
{
    /// <param name="Zone">Hours ahead of UTC. Simulated players play by day.</param>
    /// <param name="NameList">The players' names, separated by spaces.</param>
    public sealed record Country(string Geo, int Zone, string NameList)
    {
        public string[] PlayerNames { get; } = NameList.Split(' ');
    }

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

    static readonly string[] adjectives = ["Sleepy", "Sunny", "Lucky", "Tiny", "Fuzzy", "Brave", "Mellow", "Zippy", "Cosy", "Salty", "Merry", "Nimble"];
    static readonly string[] animals = ["Otter", "Badger", "Finch", "Panda", "Walrus", "Gecko", "Moose", "Puffin", "Koala", "Hamster", "Robin", "Llama"];

    /// <summary>Returns a nickname, for players from countries that aren't in the list above and for some of the others.</summary>
    public static string Nickname(int number) => adjectives[number % adjectives.Length] + animals[(number / adjectives.Length + number) % animals.Length];

    public sealed record TeamName(string Name, string Description);

    public static readonly TeamName[] Teams =
    [
        new("Maple Street", "Neighbours who play after dinner. Everybody is welcome."),
        new("The Tidy Trays", "We help each other with lives every day."),
        new("Midnight Crew", "Can't sleep? Neither can we."),
        new("Sunday Bakers", "Cake first, then one more level."),
        new("Seven Alike", "Active players, please. We always fill the chests."),
        new("Cat Lap Club", "You play with one hand because of the cat? Join us."),
        new("Marble Run", "Friendly, quick with hearts, no pressure."),
        new("Grandmas Attic", "Full of treasures and good manners."),
        new("Coffee n Clay", "Morning people. Say hello and send a heart."),
        new("Lost Socks", "We find everything but the second sock."),
        new("Puddle Jumpers", "Families and friends from all over."),
        new("Golden Acorns", "Aiming for the top of the board, one win at a time."),
        new("Kettle Club", "Tea, levels, more tea."),
        new("Night Bus", "We play on the way home."),
        new("Button Box", "Calm team with a big heart."),
        new("Team Marmalade", "Sticky fingers, steady hands."),
        new("Lanterns", "There is always somebody awake here."),
        new("Wobbly Towers", "We laugh about lost levels and try again."),
        new("Paper Boats", "New players are welcome, we answer questions."),
        new("Garden Gnomes", "Small, cheerful and hard to beat."),
        new("Los Tranquilos", "Sin prisa, pero sin pausa."),
        new("Die Kramkiste", "Gemütlich, hilfsbereit, gern auch neu hier."),
        new("Les Bricoleurs", "On s'aide et on rigole."),
        new("Pszczoły", "Gramy codziennie i wysyłamy serca."),
        new("Тихий двор", "Играем вечером, помогаем сразу."),
        new("Turma do Café", "Um café, uma fase e muitas vidas."),
        new("I Gatti Sazi", "Si gioca dopo pranzo."),
        new("Fika", "Kaffe, bulle och en bana till."),
        new("Çay Saati", "Bir bardak çay, bir bölüm daha."),
        new("Haru Friends", "Gentle people, quick hearts."),
        new("Hujan Sore", "Main santai, saling bantu."),
        new("Quiet Storm", "Few words, many wins."),
        new("Peanut Gallery", "Commentary included."),
        new("Blue Umbrella", "For rainy days and hard levels."),
        new("Snail Express", "Slow but sure."),
        new("Pancake Stack", "Always one more on top."),
        new("Odd Drawer", "Nobody knows what's in it. We like it that way."),
        new("Lighthouse", "We keep the chat lit."),
        new("Three Pebbles", "Just a few friends. Room for more."),
        new("Hammock Union", "Weekend players."),
        // From here on: the large teams at the top of the leaderboards.
        new("High Shelf", "Reached by those who play every day."),
        new("Crown Jewelers", "Patience, polish, first place."),
        new("Morning Tide", "We win before breakfast."),
        new("The Clockwork", "Every wheel turns every day."),
        new("Velvet Hammers", "Soft words, hard levels."),
        new("Northern Lamp", "Long nights, long streaks."),
        new("Silver Spoons", "Good manners and better trays."),
        new("Swift Needles", "We find it in the haystack."),
        new("Old Harbour", "Many have sailed from here."),
        new("Paper Dragons", "Folded neatly, breathing fire."),
        new("Stone Bridge", "Built slowly, holds for ever."),
        new("Corner Shop", "Open late, always busy."),
    ];
}
