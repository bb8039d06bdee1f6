/*
 * Finds each place where a value is tested for null by ?., ??, ??=, a null pattern or a
 * comparison, and warns if the value's type can hold an engine object. For each compilation that
 * knows the engine, EngineTypes first gathers the interfaces that engine classes implement; the
 * registered actions then share it. CheckPattern and CheckComparison work out which side is tested
 * and pass it to Check, as the other actions do directly. Check looks at the static type and lets
 * fresh results of marked look-ups pass.
 */
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace HoundSquad.Analyzers;

/// <summary>
/// Reports tests for null that a destroyed engine object would pass. They compile, they work for weeks,
/// and then something talks to an object that is gone.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class MissingObjectAnalyzer : DiagnosticAnalyzer
{
    private const string EngineObjectName = "Engine.Objects.EngineObject";
    /// <summary>
    /// Compared with the bare class name, so the attribute may be declared in any namespace or
    /// assembly.
    /// </summary>
    private const string AliveOrNullName = "AliveOrNullAttribute";

    private static readonly DiagnosticDescriptor s_rule = new(
        "HS0001",
        "A destroyed object passes this test",
        "'{0}' does not see that the {1} was destroyed, so ask Alive(x), or put IfAlive(x) before it",
        "Engine",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(s_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            // A project that doesn't reference the engine gets no actions, so it costs nothing
            // further.
            if (start.Compilation.GetTypeByMetadataName(EngineObjectName) is not { } engineObject)
            {
                return;
            }
            // Built once per compilation, because it walks whole assemblies. The actions may run
            // at the same time; they can share it without a lock since its set is filled in the
            // constructor and just read afterwards.
            var types = new EngineTypes(start.Compilation, engineObject);
            start.RegisterOperationAction(c => Check(c, types, "?.", ((IConditionalAccessOperation)c.Operation).Operation), OperationKind.ConditionalAccess);
            start.RegisterOperationAction(c => Check(c, types, "??", ((ICoalesceOperation)c.Operation).Value), OperationKind.Coalesce);
            start.RegisterOperationAction(c => Check(c, types, "??=", ((ICoalesceAssignmentOperation)c.Operation).Target), OperationKind.CoalesceAssignment);
            start.RegisterOperationAction(c => CheckPattern(c, types), OperationKind.IsPattern);
            start.RegisterOperationAction(c => CheckComparison(c, types), OperationKind.Binary);
        });
    }

    private static void CheckPattern(OperationAnalysisContext context, EngineTypes types)
    {
        var test = (IIsPatternOperation)context.Operation;
        // One "not" is peeled off to reach the constant beneath. Whether the two patterns are
        // still the same object then tells "is null" from "is not null" for the message.
        var pattern = test.Pattern is INegatedPatternOperation negated ? negated.Pattern : test.Pattern;
        if (pattern is IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: null } })
        {
            Check(context, types, test.Pattern == pattern ? "is null" : "is not null", test.Value);
        }
    }

    private static void CheckComparison(OperationAnalysisContext context, EngineTypes types)
    {
        var comparison = (IBinaryOperation)context.Operation;
        if (comparison.OperatorKind is not (BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals))
        {
            return;
        }
        var sign = comparison.OperatorKind == BinaryOperatorKind.Equals ? "== null" : "!= null";
        // Null may stand on either side: for null == x the right operand isn't null, so the left
        // one is tried and x is what gets checked.
        if (IsNull(comparison.RightOperand))
        {
            Check(context, types, sign, comparison.LeftOperand);
        }
        else if (IsNull(comparison.LeftOperand))
        {
            Check(context, types, sign, comparison.RightOperand);
        }
    }

    private static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    private static void Check(OperationAnalysisContext context, EngineTypes types, string sign, IOperation tested)
    {
        // A comparison with null often converts its operand to object first. Without undoing that,
        // the type seen would be object and nothing would be reported. A cast that is written out
        // stays, so (object)x == null passes as a deliberate test of the reference.
        while (tested is IConversionOperation { IsImplicit: true } conversion)
        {
            tested = conversion.Operand;
        }
        if (tested.Type is { } type && types.CanBeDestroyed(type) && !IsFresh(tested))
        {
            context.ReportDiagnostic(Diagnostic.Create(s_rule, tested.Syntax.GetLocation(), sign, type.Name));
        }
    }

    // What a look-up has just found is alive or null.
    private static bool IsFresh(IOperation tested)
    {
        // Just a call or a property read counts, directly at the test: once its result has been
        // put in a variable, the object may have been destroyed since. The original definition is
        // asked, so that Find<Dog>() is judged by the attributes on Find<T>().
        ISymbol? source = tested switch
        {
            IInvocationOperation call => call.TargetMethod.OriginalDefinition,
            IPropertyReferenceOperation read => read.Property.OriginalDefinition,
            _ => null,
        };
        return source is not null && source.GetAttributes().Any(a => a.AttributeClass?.Name == AliveOrNullName);
    }

    /// <summary>Knows the types whose variables can hold an engine object.</summary>
    private sealed class EngineTypes
    {
        private readonly INamedTypeSymbol _engineObject;
        /// <summary>
        /// Holds original definitions, so that IHolder&lt;int&gt; and IHolder&lt;string&gt; are
        /// both found under IHolder&lt;T&gt;.
        /// </summary>
        private readonly HashSet<INamedTypeSymbol> _interfaces = new(SymbolEqualityComparer.Default);

        public EngineTypes(Compilation compilation, INamedTypeSymbol engineObject)
        {
            _engineObject = engineObject;
            var engine = engineObject.ContainingAssembly;
            // Classes derived from the engine object are sought in the engine's assembly and in
            // those that refer to it by name; the rest are skipped, which saves walking the
            // platform's types. The assembly being compiled isn't among its own references and is
            // added at the end.
            var assemblies = compilation.SourceModule.ReferencedAssemblySymbols
                .Where(a => SymbolEqualityComparer.Default.Equals(a, engine) || a.Modules.Any(m => m.ReferencedAssemblies.Any(r => r.Name == engine.Name)))
                .Append(compilation.Assembly);
            foreach (var assembly in assemblies)
            {
                Collect(assembly.GlobalNamespace);
            }
        }

        public bool CanBeDestroyed(ITypeSymbol type) => type switch
        {
            ITypeParameterSymbol parameter => CanHold(parameter),
            { TypeKind: TypeKind.Interface } => _interfaces.Contains((INamedTypeSymbol)type.OriginalDefinition),
            _ => DerivesFromEngineObject(type),
        };

        /// <summary>
        /// A type parameter counts unless its constraints rule an engine object out. With no
        /// constraint at all, All is true of the empty list, so a plain T counts; "where T :
        /// struct" doesn't, nor does "where T : Stream". Any interface is let through here, even
        /// one that no known engine class implements, as a later class might.
        /// </summary>
        private bool CanHold(ITypeParameterSymbol parameter)
            => !parameter.HasValueTypeConstraint && !parameter.HasUnmanagedTypeConstraint
                && parameter.ConstraintTypes.All(c => c.TypeKind == TypeKind.Interface || c.SpecialType == SpecialType.System_Object || CanBeDestroyed(c));

        /// <summary>
        /// Starts with the type itself, so EngineObject counts as its own descendant. Types whose
        /// chain of bases ends without meeting it give false.
        /// </summary>
        private bool DerivesFromEngineObject(ITypeSymbol? type)
        {
            for (; type is not null; type = type.BaseType)
            {
                if (SymbolEqualityComparer.Default.Equals(type, _engineObject))
                {
                    return true;
                }
            }
            return false;
        }

        /// <summary>
        /// Goes down through namespaces and nested types alike, as an engine class may be declared
        /// inside any other type.
        /// </summary>
        private void Collect(INamespaceOrTypeSymbol container)
        {
            foreach (var member in container.GetMembers())
            {
                if (member is INamespaceSymbol inner)
                {
                    Collect(inner);
                }
                else if (member is INamedTypeSymbol type)
                {
                    if (type.TypeKind == TypeKind.Class && DerivesFromEngineObject(type))
                    {
                        foreach (var face in type.AllInterfaces)
                        {
                            // Interfaces from System are left out. One engine class that
                            // implements IDisposable would otherwise bring a warning for each null
                            // test on any IDisposable.
                            if (face.ContainingNamespace?.ToDisplayString().StartsWith("System") != true)
                            {
                                _interfaces.Add(face.OriginalDefinition);
                            }
                        }
                    }
                    Collect(type);
                }
            }
        }
    }
}
