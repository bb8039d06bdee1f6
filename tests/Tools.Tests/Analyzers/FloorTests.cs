using System.IO;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using HoundSquad.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Tools.Analyzers;

public class FloorTests
{
    private static readonly string s_root = Path.Combine(Path.GetTempPath(), "House");

    [Theory]
    [InlineData("Cellar Attic", "Attic/Lamp.cs", null)]
    [InlineData("Attic Cellar", "Attic/Lamp.cs", "HS0002 Attic lies below Cellar, so it can't use Coal")]
    [InlineData("Attic Cellar\nAttic > Cellar", "Attic/Lamp.cs", null)]
    [InlineData("Cellar Attic\nCellar > Attic", "Attic/Lamp.cs", "HS0003 Nothing in Cellar uses Attic any more")]
    [InlineData("Cellar", "Attic/Lamp.cs", "HS0004 Attic stands in no line")]
    [InlineData("Cellar Attic/Chest", "Attic/Trunk/Lamp.cs", "HS0004 Attic/Trunk stands in no line")]
    [InlineData("Cellar Attic", "Attic/Trunk/Lamp.cs", null)]
    [InlineData("Cellar", "Lamp.cs", null)]
    public async Task Each_folder_has_its_floor_and_uses_only_lower_ones(string floors, string user, string? complaint)
    {
        var house = CSharpCompilation.Create(
            "House",
            [File("Cellar/Coal.cs", "class Coal { }"), File(user, "class Lamp { Coal _coal; }")],
            [MetadataReference.CreateFromFile(typeof(object).Assembly.Location)],
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        var found = await house.WithAnalyzers([new FloorAnalyzer()], new AnalyzerOptions([new FloorsFile(floors)])).GetAnalyzerDiagnosticsAsync();

        var told = found.Select(static x => $"{x.Id} {x.GetMessage()}").ToList();
        if (complaint is null)
        {
            Assert.Empty(told);
        }
        else
        {
            Assert.StartsWith(complaint, Assert.Single(told));
        }
    }

    private static SyntaxTree File(string path, string text) => CSharpSyntaxTree.ParseText(text, path: Path.Combine(s_root, path));

    private sealed class FloorsFile(string text) : AdditionalText
    {
        public override string Path { get; } = System.IO.Path.Combine(s_root, "Floors.txt");

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
