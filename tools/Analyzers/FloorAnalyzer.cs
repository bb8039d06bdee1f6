using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace HoundSquad.Analyzers;

/// <summary>
/// Reports folders that use one above them, and those that have no place in the order. A project names it in its Floors.txt; without one, all may use all.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloorAnalyzer : DiagnosticAnalyzer
{
    private const string FileName = "Floors.txt";

    private static readonly DiagnosticDescriptor s_rule = new(
        "HS0002",
        "A folder uses one above it",
        "{0} lies below {1}, so it can't use {2}: turn it round, move it, or name this way up in " + FileName,
        "Engine",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    private static readonly DiagnosticDescriptor s_needless = new(
        "HS0003",
        "Nobody takes a way up",
        "Nothing in {0} uses {1} any more: take this way up out of " + FileName,
        "Engine",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true,
        customTags: WellKnownDiagnosticTags.CompilationEnd);

    private static readonly DiagnosticDescriptor s_homeless = new(
        "HS0004",
        "A folder has no floor",
        "{0} stands in no line of " + FileName + ": name it above all that it uses",
        "Engine",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(s_rule, s_needless, s_homeless);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            if (start.Options.AdditionalFiles.FirstOrDefault(static file => Path.GetFileName(file.Path) == FileName) is { } file
                && file.GetText(start.CancellationToken) is { } text)
            {
                var floors = new Floors(Path.GetDirectoryName(file.Path)!, text.Lines.Select(static line => line.ToString()));
                floors.Note(start.Compilation.SyntaxTrees);
                start.RegisterSyntaxNodeAction(c => Check(c, floors), SyntaxKind.IdentifierName, SyntaxKind.GenericName);
                start.RegisterSyntaxTreeAction(c =>
                {
                    if (floors.FindHomeless(c.Tree) is { } folder)
                    {
                        c.ReportDiagnostic(Diagnostic.Create(s_homeless, Location.Create(c.Tree, default), folder));
                    }
                });
                start.RegisterCompilationEndAction(end =>
                {
                    foreach (var (from, to, line) in floors.FindNeedless())
                    {
                        end.ReportDiagnostic(Diagnostic.Create(s_needless, Location.Create(file.Path, text.Lines[line].Span, text.Lines.GetLinePositionSpan(text.Lines[line].Span)), from, to));
                    }
                });
            }
        });
    }

    // A name is judged by the folder in which the thing was written, whatever its namespace.
    private static void Check(SyntaxNodeAnalysisContext context, Floors floors)
    {
        // Asking the compiler what a name means takes long, so only names are looked up that something further up has.
        if (floors.FolderOf(context.Node.SyntaxTree) is not { } from || !floors.MayBeUp(from, ((SimpleNameSyntax)context.Node).Identifier.ValueText)
            || context.Node.FirstAncestorOrSelf<UsingDirectiveSyntax>() is not null)
        {
            return;
        }
        var symbol = context.SemanticModel.GetSymbolInfo(context.Node, context.CancellationToken).Symbol;
        if (symbol is not (INamedTypeSymbol or IMethodSymbol or IPropertySymbol or IFieldSymbol or IEventSymbol))
        {
            return;
        }
        // A partial class lies in several files: the lowest counts.
        var used = (symbol as IMethodSymbol)?.ReducedFrom ?? symbol.OriginalDefinition;
        // A constructor that isn't written, as those of most attributes, lies where its class does.
        used = used is { IsImplicitlyDeclared: true, ContainingType: { } owner } ? owner : used;
        var to = used.DeclaringSyntaxReferences.Select(place => floors.FolderOf(place.SyntaxTree)).Where(static folder => folder is not null).OrderBy(static folder => folder!.Height).FirstOrDefault();
        if (to is not null && floors.IsUp(from, to))
        {
            context.ReportDiagnostic(Diagnostic.Create(s_rule, context.Node.GetLocation(), from.Name, to.Name, used.Name));
        }
    }

    private sealed class Folder
    {
        public Folder(string name, int height) => (Name, Height) = (name, height);

        public string Name { get; }

        public int Height { get; }
    }

    private sealed class Floors
    {
        private readonly string _root;
        private readonly Dictionary<string, Folder> _folders = new();
        private readonly Dictionary<(string From, string To), int> _waysUp = new();
        private readonly ConcurrentDictionary<(string, string), bool> _taken = new();
        private readonly ConcurrentDictionary<SyntaxTree, Folder?> _found = new();

        // For each name, the height of the highest folder that declares something so called.
        private readonly ConcurrentDictionary<string, int> _heights = new();

        public Floors(string root, IEnumerable<string> lines)
        {
            _root = root + Path.DirectorySeparatorChar;
            foreach (var (line, number) in lines.Select(static (line, number) => (line.Split('#')[0].Trim(), number)))
            {
                var sides = line.Split('>');
                foreach (var name in sides[sides.Length - 1].Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries))
                {
                    if (sides.Length > 1)
                    {
                        _waysUp[(sides[0].Trim(), name)] = number;
                    }
                    else
                    {
                        _folders[name] = new Folder(name, _folders.Count);
                    }
                }
            }
        }

        /// <summary>Remembers what these files declare, for <see cref="MayBeUp"/>.</summary>
        public void Note(IEnumerable<SyntaxTree> files) => System.Threading.Tasks.Parallel.ForEach(files, file =>
        {
            if (FolderOf(file) is not { } folder)
            {
                return;
            }
            foreach (var node in file.GetRoot().DescendantNodes(static node => node is not (BlockSyntax or ArrowExpressionClauseSyntax or EqualsValueClauseSyntax)))
            {
                switch (node)
                {
                    case BaseTypeDeclarationSyntax type:
                        Note(type.Identifier, folder.Height);
                        foreach (var parameter in (type as TypeDeclarationSyntax)?.ParameterList?.Parameters ?? default)
                        {
                            // The parameters of a record are properties.
                            Note(parameter.Identifier, folder.Height);
                        }
                        break;
                    case DelegateDeclarationSyntax type: Note(type.Identifier, folder.Height); break;
                    case MethodDeclarationSyntax method: Note(method.Identifier, folder.Height); break;
                    case PropertyDeclarationSyntax property: Note(property.Identifier, folder.Height); break;
                    case EventDeclarationSyntax happening: Note(happening.Identifier, folder.Height); break;
                    case EnumMemberDeclarationSyntax value: Note(value.Identifier, folder.Height); break;
                    case VariableDeclaratorSyntax field: Note(field.Identifier, folder.Height); break;
                    // An alias may stand for anything.
                    case UsingDirectiveSyntax { Alias: { } alias }: Note(alias.Name.Identifier, int.MaxValue); break;
                }
            }
        });

        /// <summary>Whether anything of this name is declared further up.</summary>
        public bool MayBeUp(Folder from, string name) => _heights.TryGetValue(name, out var height) && height > from.Height;

        /// <summary>Whether one folder lies above the other, and may not be used from there.</summary>
        public bool IsUp(Folder from, Folder to)
        {
            var way = (from.Name, to.Name);
            if (to.Height <= from.Height || !_waysUp.ContainsKey(way))
            {
                return to.Height > from.Height;
            }
            _taken.TryAdd(way, true);
            return false;
        }

        /// <summary>The ways up that everybody may take and nobody has taken, with the numbers of their lines.</summary>
        public IEnumerable<(string From, string To, int Line)> FindNeedless()
            => _waysUp.Where(way => !_taken.ContainsKey(way.Key)).Select(static way => (way.Key.From, way.Key.To, way.Value));

        /// <summary>The folder in which this file lies, if neither that nor one round it has a place in the order. Files beside Floors.txt need none.</summary>
        public string? FindHomeless(SyntaxTree file)
            => FolderOf(file) is null && PathOf(file) is { } path && path.LastIndexOf('/') is > 0 and var end && !path.StartsWith("obj/", StringComparison.Ordinal)
                ? path.Substring(0, end)
                : null;

        private void Note(SyntaxToken name, int height)
        {
            const string Attribute = nameof(Attribute);
            var text = name.ValueText;
            _heights.AddOrUpdate(text, height, (_, highest) => Math.Max(highest, height));
            if (text.EndsWith(Attribute, StringComparison.Ordinal))
            {
                _heights.AddOrUpdate(text.Substring(0, text.Length - Attribute.Length), height, (_, highest) => Math.Max(highest, height));
            }
        }

        /// <summary>The innermost folder of a file that has a place in the order.</summary>
        public Folder? FolderOf(SyntaxTree file) => _found.GetOrAdd(file, tree =>
        {
            if (PathOf(tree) is not { } path)
            {
                return null;
            }
            for (var end = path.LastIndexOf('/'); end > 0; end = path.LastIndexOf('/', end - 1))
            {
                if (_folders.TryGetValue(path.Substring(0, end), out var folder))
                {
                    return folder;
                }
            }
            return null;
        });

        // From the folder with Floors.txt on.
        private string? PathOf(SyntaxTree file)
            => file.FilePath.StartsWith(_root, StringComparison.Ordinal) ? file.FilePath.Substring(_root.Length).Replace(Path.DirectorySeparatorChar, '/') : null;
    }
}
