/*
 * Runs one table builder per call. The loop takes the options out of the arguments and gathers the
 * rest as words; the first word selects the builder, and the number of words must fit its pattern.
 * The builder receives the assets folder and the delete flag, and the result of its OnStart
 * becomes the exit code: 0 for true, 1 for anything else.
 */
using Tumbletray.Tables;

const string Usage = """
    Turns workbooks into what the game loads. Paths start at the assets folder.

      table NAME                    flat records: PluginTool/ExcelFile/NAME.xlsx → Res/Config/JsonCnf/NAME.json
      lists NAME                    records that end in lists of small records
      texts NAME                    texts by key: PluginTool/ExcelFile/Language/NAME.xlsx
      files NAME FOLDER WORKBOOK    a file for each record; both paths begin with Assets/
      levels                        PluginTool/ExcelFile/LevelConfig.xlsx → all level files it has rows for
      boxes                         PluginTool/ExcelFile/LevelBoxConfig.xlsx

      --assets FOLDER   instead of content/Assets
      --class ENDING    table and lists: also write the record class, called NAME and this ending
      --delete          delete the workbook when all is done
    """;

string assets = "content/Assets";
string classEnding = "";
bool delete = false;
var words = new List<string>();
for (int i = 0; i < args.Length; i++)
    switch (args[i])
    {
        // An option in last place has no value to take, so it becomes a word: "levels --assets"
        // gives two words, matches no command and prints the usage.
        case "--assets" when i + 1 < args.Length: assets = args[++i]; break;
        case "--class" when i + 1 < args.Length: classEnding = args[++i]; break;
        case "--delete": delete = true; break;
        default: words.Add(args[i]); break;
    }

try
{
    bool? done = words switch
    {
        ["table", var name] => new BuildExcel1(assets) { IsDeleteFile = delete }.OnStart(name, classEnding != "", classEnding),
        ["lists", var name] => new BuildExcel2(assets) { IsDeleteFile = delete }.OnStart(name, classEnding != "", classEnding),
        ["texts", var name] => new BuildExcel3(assets) { IsDeleteFile = delete }.OnStart(name),
        ["files", var name, var folder, var workbook] => new BuildExcel4(assets) { IsDeleteFile = delete }.OnStart(name, folder, workbook),
        ["levels"] => new BuildExcelLevel(assets) { IsDeleteFile = delete }.OnStart(),
        ["boxes"] => new BuildExcelLevelBox(assets) { IsDeleteFile = delete }.OnStart(),
        _ => null,
    };
    // Null means that no command matched. False comes from a builder and ends with exit code 1,
    // but without the usage.
    if (done is null) Console.Error.WriteLine(Usage);
    return done == true ? 0 : 1;
}
catch (Exception error) when (error is CellException or ArgumentException or IOException)
{
    // Only the message is shown for these types; other exceptions still end the program with their
    // stack trace.
    Console.Error.WriteLine(error.Message);
    return 1;
}
