using System;
using System.Linq;

namespace Engine.Driver;

/// <summary>The conditions for which a command can wait.</summary>
internal static class Conditions
{
    /// <summary>Reads a condition from the words of a command.</summary>
    /// <param name="tellValue">Returns the value of the field in the condition; null for conditions without a field.</param>
    public static Func<bool> Read(Words words, out Func<string>? tellValue)
    {
        tellValue = null;
        var kind = words.Next("a condition");
        if (kind == "not")
        {
            var condition = Read(words, out tellValue);
            return () => !condition();
        }
        var what = words.Next($"what is {kind}");
        switch (kind)
        {
            case "exists":
                return () => Finder.Find(what) is { };
            case "active":
                return () => Finder.Find(what) is { ActiveInHierarchy: true };
            case "visible":
                return () => Finder.All(what).Any(Sight.IsSeen);
            case "text":
                return () => Sight.Texts(text => text.Contains(what, StringComparison.Ordinal)).Any();
            case "field":
                var member = words.Next("a field");
                var comparison = words.Next("one of = != < > <= >=");
                var value = words.Next("a value");
                tellValue = () => Finder.Find(what) is { } thing ? Members.Read(thing, member) : "nowhere";
                return () => Finder.Find(what) is { } thing && Holds(Members.Read(thing, member), comparison, value);
            default:
                throw new DriverException($"{kind} is none of exists, active, visible, text, field, not");
        }
    }

    private static bool Holds(string actual, string comparison, string expected)
    {
        if (!Words.TryNumber(actual, out var a) || !Words.TryNumber(expected, out var b))
        {
            return comparison switch
            {
                "=" => actual == expected,
                "!=" => actual != expected,
                _ => throw new DriverException($"{actual} {comparison} {expected} compares no numbers"),
            };
        }
        return comparison switch
        {
            "=" => a == b,
            "!=" => a != b,
            "<" => a < b,
            ">" => a > b,
            "<=" => a <= b,
            ">=" => a >= b,
            _ => throw new DriverException($"{comparison} is none of = != < > <= >="),
        };
    }
}
