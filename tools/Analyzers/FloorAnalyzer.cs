using System;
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
/// Reports folders that use one of a higher floor. A project says in its Floors.txt which floors it has; without one, all may use all.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloorAnalyzer : DiagnosticAnalyzer
{
    private const string FileName = "Floors.txt";

    private static readonly DiagnosticDescriptor s_rule = new(
        "HS0002",
        "A folder uses a higher floor",
        "{0} lies below {1}, so it can't use it: turn it round, move it, or name this way up in " + FileName,
        "Engine",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(s_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            var text = start.Options.AdditionalFiles.FirstOrDefault(static file => Path.GetFileName(file.Path) == FileName)?.GetText(start.CancellationToken);
            if (text is null)
            {
                return;
            }
            var floors = new Floors(text.Lines.Select(static line => line.ToString()));
            var project = start.Compilation.AssemblyName + ".";
            start.RegisterSyntaxNodeAction(c => CheckUsing(c, project, floors), SyntaxKind.UsingDirective);
            start.RegisterSyntaxNodeAction(c => CheckFullName(c, project, floors), SyntaxKind.QualifiedName, SyntaxKind.SimpleMemberAccessExpression);
        });
    }

    private static void CheckUsing(SyntaxNodeAnalysisContext context, string project, Floors floors)
    {
        var directive = (UsingDirectiveSyntax)context.Node;
        var place = directive.SyntaxTree.GetCompilationUnitRoot(context.CancellationToken).DescendantNodes().OfType<BaseNamespaceDeclarationSyntax>().FirstOrDefault()?.Name.ToString();
        Check(context, project, floors, place, directive.Name?.ToString());
    }

    /// <summary>A type that is called by the name of its folder, such as Screen.Window, needs no using.</summary>
    private static void CheckFullName(SyntaxNodeAnalysisContext context, string project, Floors floors)
    {
        var before = context.Node is QualifiedNameSyntax name ? name.Left : ((MemberAccessExpressionSyntax)context.Node).Expression;
        if (before is not (IdentifierNameSyntax or QualifiedNameSyntax or MemberAccessExpressionSyntax or AliasQualifiedNameSyntax)
            || context.Node.FirstAncestorOrSelf<UsingDirectiveSyntax>() is not null
            || context.Node.FirstAncestorOrSelf<BaseNamespaceDeclarationSyntax>() is not { } place
            || !char.IsUpper(before.GetFirstToken().ValueText.FirstOrDefault())
            || context.SemanticModel.GetSymbolInfo(before, context.CancellationToken).Symbol is not INamespaceSymbol folder
            || context.SemanticModel.GetSymbolInfo(context.Node, context.CancellationToken).Symbol is not INamedTypeSymbol)
        {
            return;
        }
        Check(context, project, floors, place.Name.ToString(), folder.ToDisplayString());
    }

    private static void Check(SyntaxNodeAnalysisContext context, string project, Floors floors, string? place, string? used)
    {
        if (FolderOf(place, project) is { } from && FolderOf(used, project) is { } to && floors.IsUp(from, to))
        {
            context.ReportDiagnostic(Diagnostic.Create(s_rule, context.Node.GetLocation(), from, to));
        }
    }

    private static string? FolderOf(string? name, string project)
        => name?.StartsWith(project, StringComparison.Ordinal) == true ? name.Substring(project.Length).Split('.')[0] : null;

    private sealed class Floors
    {
        private readonly Dictionary<string, int> _heights = new();
        private readonly HashSet<(string, string)> _waysUp = new();

        public Floors(IEnumerable<string> lines)
        {
            var height = 0;
            foreach (var line in lines.Select(static line => line.Split('#')[0].Trim()).Where(static line => line.Length > 0))
            {
                var sides = line.Split('>');
                var names = sides[sides.Length - 1].Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries);
                foreach (var name in names)
                {
                    if (sides.Length > 1)
                    {
                        _waysUp.Add((sides[0].Trim(), name));
                    }
                    else
                    {
                        _heights[name] = height;
                    }
                }
                height++;
            }
        }

        public bool IsUp(string from, string to)
            => _heights.TryGetValue(from, out var here) && _heights.TryGetValue(to, out var there) && there > here && !_waysUp.Contains((from, to));
    }
}
