/*
 * Builds the source of a record class as text, with one property for each column in the order
 * given, and names the path it belongs to.
 */
using System.Security;
using System.Text;

namespace Tumbletray.Tables;

/// <summary>Generates the class for the records of a table.</summary>
public static class RecordClass
{
    public static string Path(string name) => $"Script/Config/model/{name}.cs";

    public static string Text(string name, IEnumerable<Column> columns)
    {
        var text = new StringBuilder($$"""
            using System.Collections.Generic;

            namespace com.game.config.model
            {
                public class {{name}}
                {

            """);
        foreach (var column in columns)
        {
            // A json column is declared as a string in the class.
            string type = column.Type == "json" ? "string" : column.Type;
            bool isList = type.EndsWith(']') || type.StartsWith("List<", StringComparison.Ordinal);
            // Strings and lists start empty instead of null; other types, such as int, keep their
            // default.
            string initialValue = "";
            if (type == "string") initialValue = " = \"\";";
            else if (isList) initialValue = " = [];";
            // The column's comment must stay on one line, or its rest would land outside the ///
            // comment as code.
            text.Append($$"""
                        /// <summary>{{SecurityElement.Escape(column.Comment.ReplaceLineEndings(" "))}}</summary>
                        public {{type}} {{column.Name}} { get; set; }{{initialValue}}

                """);
        }
        return text.Append("    }\n}\n").ToString();
    }
}
