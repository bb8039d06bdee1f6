using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Finds the generic code that methods call, with the types they call it for. Nothing lists it: for each value type it is
/// translated anew when the first one asks for it.
/// </summary>
internal sealed class GenericCalls
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    // The kinds of references to a method that can name types for it: a member of another type, and a method with types of its own.
    private const int MemberReference = 0x0A;
    private const int MethodWithTypes = 0x2B;

    private static readonly Dictionary<short, OpCode> s_codes
        = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    private readonly HashSet<MethodBase> _known = [];
    private readonly HashSet<(Module, int)> _knownReferences = [];

    /// <summary>The type arguments of a method and its type, in the order that the runtime needs.</summary>
    public static Type[] TypesOf(MethodBase method) => [.. TypesOf(method.DeclaringType), .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    /// <summary>The generic methods that this method calls and no earlier one has called.</summary>
    public IEnumerable<MethodBase> FindNew(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length;)
        {
            short value = code[at++];
            if (value == OpCodes.Prefix1.Value)
            {
                value = (short)(value << 8 | code[at++]);
            }
            var step = s_codes[value];
            if (step.OperandType == OperandType.InlineMethod && Resolve(method, BitConverter.ToInt32(code, at)) is { } called)
            {
                foreach (var found in FindNew(called, isMade: step == OpCodes.Newobj))
                {
                    yield return found;
                }
            }
            at += LengthOf(step.OperandType, code, at);
        }
    }

    /// <summary>The same for types that are created without a visible call, such as lists that content fills.</summary>
    public IEnumerable<MethodBase> FindNew(Type made)
        => HasOwnCode(made) && made.GetConstructor([]) is { } maker ? FindNew(maker, isMade: true) : [];

    private IEnumerable<MethodBase> FindNew(MethodBase called, bool isMade)
    {
        var type = called.DeclaringType!;
        // Objects are also called through their interfaces.
        IEnumerable<MethodBase> more = isMade ? type.GetMethods(Instance).Where(static one => one.IsVirtual) : [];
        if (type is { IsGenericType: true, TypeInitializer: { } first })
        {
            more = more.Append(first);
        }
        if (called is { IsStatic: true, Name: "get_Default" } && type.Namespace == typeof(EqualityComparer<>).Namespace)
        {
            // The framework chooses how things are compared only now.
            more = more.Concat(called.Invoke(null, null)!.GetType().GetMethods(Instance).Where(static one => one.IsVirtual));
        }
        return more.Prepend(called).Where(one => !one.IsAbstract && !one.ContainsGenericParameters && _known.Add(one));
    }

    private MethodBase? Resolve(MethodBase caller, int reference)
    {
        var types = TypesOf(caller);
        if (reference >> 24 is not (MemberReference or MethodWithTypes) || (types.Length == 0 && !_knownReferences.Add((caller.Module, reference))))
        {
            return null;
        }
        var called = caller.Module.ResolveMethod(reference, TypesOf(caller.DeclaringType), caller.IsGenericMethod ? caller.GetGenericArguments() : null);
        return called is not null && (TypesOf(called) is { Length: > 0 } made && (made.Any(HasOwnCode) || !IsReady(called))) ? called : null;
    }

    private static Type[] TypesOf(Type? type) => type is { IsGenericType: true } ? type.GetGenericArguments() : [];

    // The framework contains compiled code for all reference types.
    private static bool IsReady(MethodBase method) => method.Module.Assembly.GetName().Name!.StartsWith("System.", StringComparison.Ordinal);

    // All classes share theirs, and that for numbers comes ready.
    private static bool HasOwnCode(Type type) => type is { IsValueType: true, IsPrimitive: false } || TypesOf(type).Any(HasOwnCode);

    private static int LengthOf(OperandType operand, byte[] code, int at) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
        _ => 4,
    };
}
