/*
 * Checks the arguments for a new view and passes them to TempScript, which writes the files in the
 * current directory's project and returns the message printed here.
 */
using Tumbletray.Tools;

const string Usage = """
    Creates a new view: its class, a picture scene and its line in the tests. To be run in the project's folder.

      Views UIPigeonView Events/Pigeon [LAYER]    writes src/Events/Pigeon/UIPigeonView.cs; with Hall, the folder is src/Game/Hall;
                                                  LAYER is a member of UILayer; without it, Dialog
    """;

// TryParse also accepts numbers, so IsDefined is needed to refuse one that is no member of
// UILayer.
if (args is not [var name, var folder, .. { Length: <= 1 } options]
    || !Enum.TryParse(options.FirstOrDefault() ?? nameof(UILayer.Dialog), ignoreCase: true, out UILayer layer) || !Enum.IsDefined(layer))
{
    Console.Error.WriteLine(Usage);
    return 1;
}
try
{
    Console.WriteLine(new TempScript(Directory.GetCurrentDirectory()).OnStart(name, folder, layer));
    return 0;
}
catch (Exception error) when (error is ArgumentException or IOException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
