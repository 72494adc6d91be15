using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game.Tests;

/// <summary>
/// Tests that names which others use outside this repository still exist. agreed-names.json lists them by folder: classes and their public and
/// protected members. All other names of the code can change. To delete a feature, delete its entry there as well.
/// </summary>
public class AgreedNameTests
{
    const BindingFlags AnyMember =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    [Fact]
    public void AgreedNamesExist()
    {
        string json = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "agreed-names.json"));
        var folders = JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, string[]>>>(json)!;
        Type[] types = [.. TableCheck.GameTypes, .. typeof(GuildHandler).Assembly.GetTypes()];
        var typesByName = types.ToLookup(static type => type.Name.Split('`')[0]);
        // C# turns a member in a block such as "extension(Utility)" into a static method of the class around it.
        var extensions = types.Where(static type => type.IsDefined(typeof(ExtensionAttribute), inherit: false))
            .SelectMany(static type => type.GetMethods(AnyMember)).Select(static method => method.Name.Replace("get_", "")).ToHashSet();

        List<string> missing = [];
        foreach (var (type, members) in folders.Values.SelectMany(static folder => folder))
        {
            var found = typesByName[type].ToArray();
            if (found.Length == 0) missing.Add(type);
            else missing.AddRange(members.Where(member => !extensions.Contains(member) && !found.Any(HasMember(member))).Select(member => $"{type}.{member}"));
        }
        Assert.True(missing.Count == 0, $"Missing: {string.Join(", ", missing)}");
    }

    /// <summary>Classes with an alias have two names. Readers only have to know the second one.</summary>
    [Fact]
    public void CodeCallsClassesByTheirAliases()
    {
        string root = TextTableTests.Repository;
        var aliases = XDocument.Load(Path.Combine(root, "src", "Aliases.props")).Descendants("Using")
            .ToDictionary(static use => use.Attribute("Include")!.Value.Split('.')[^1], static use => use.Attribute("Alias")!.Value);
        // Texts in quotes, constructors and members don't count. The only members with such a name are "CollectMgr", "PropsClass" and "WinStreak".
        Regex agreedName = new($@"(?<![\w.]|(?<!cref=)""|nameof\()(?!(?<=(?:public|internal|protected) )\w+\()({string.Join('|', aliases.Keys)})\b(?! {{ get|: |\.Count: | = \d)");
        var files = ((string[])["src", "tests", "tools"]).SelectMany(folder => Directory.GetFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            .Where(static file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}", StringComparison.Ordinal));
        string[] mistakes = files.SelectMany(file => File.ReadLines(file).Where(static line => !line.Contains("// alias ", StringComparison.Ordinal))
            .SelectMany(line => agreedName.Matches(line.Replace("Tumbletray.Game.", "")))
            .Select(name => $"{Path.GetFileName(file)}: write {aliases[name.Value]} instead of {name}")).ToArray();
        Assert.True(mistakes.Length == 0, string.Join('\n', mistakes));
    }

    static Func<Type, bool> HasMember(string name) => type => type.GetMember(name, AnyMember).Any(IsVisibleOutside);

    static bool IsVisibleOutside(MemberInfo member) => member switch
    {
        MethodBase method => method.IsPublic || method.IsFamily || method.IsFamilyOrAssembly,
        FieldInfo field => field.IsPublic || field.IsFamily || field.IsFamilyOrAssembly,
        PropertyInfo property => property.GetAccessors(nonPublic: true).Any(IsVisibleOutside),
        EventInfo { AddMethod: { } add } => IsVisibleOutside(add),
        _ => true,
    };
}
