using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Reflection;
using System.Text.Json;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Content;

/// <summary>Turns JSON into values for fields.</summary>
internal sealed class ValueReader(string file)
{
    /// <summary>Marks a resource in a field that could also hold something of the tree.</summary>
    public const string ResourceMark = "res:";

    private readonly List<string> _within = [];
    private int _parts;

    /// <summary>Where components go that are written inside of others; null where there is no object to put them on.</summary>
    public List<ComponentPlan>? Parts { get; set; }

    /// <summary>The resources that were named so far.</summary>
    public List<(string Path, Type Wanted)> Needs { get; } = [];

    /// <summary>Reads the fields of an object. A wrong value is reported, and its field keeps the default.</summary>
    public FieldsPlan ReadFields(JsonElement json, Type type, string thing, params string[] notFields)
    {
        var authored = AuthoredType.Of(type);
        List<(AuthoredMember, ValuePlan)>? fields = null;
        json = ContentWords.SpellOut(authored.ShortForm?.SpellOut(json) ?? json, authored.WordKind);
        foreach (var property in json.EnumerateObject())
        {
            if (Array.IndexOf(notFields, property.Name) >= 0)
            {
                continue;
            }
            if (authored.Find(property.Name) is not { } member)
            {
                ContentProblems.Report(file, thing, property.Name, $"{type.Name} has no such field" + Spelling.Suggest(property.Name, authored.Members.SelectMany(static known => new[] { known.ContentName, known.Name }).Concat(ContentWords.Of(authored.WordKind))));
                continue;
            }
            try
            {
                (fields ??= []).Add((member, Read(property.Value, member.Type, thing)));
            }
            catch (Exception exception) when (ContentProblems.IsMistake(exception))
            {
                ContentProblems.Report(file, thing, property.Name, exception.Message);
            }
        }
        return fields is null ? FieldsPlan.Empty : new FieldsPlan(fields, thing);
    }

    /// <summary>Reads a component: the name of its type, or a record with the type and its fields.</summary>
    /// <param name="usual">The type if the record names none.</param>
    public ComponentPlan ReadComponent(JsonElement json, Type wanted, string thing, Type? usual = null, string? key = null)
    {
        json = ContentWords.SpellOutPhrase(json, AuthoredType.Of(wanted).PhraseKind);
        var name = json.ValueKind != JsonValueKind.Object ? json.ToString() : json.TryGetProperty("type", out var type) ? type.ToString() : null;
        var found = name is not null ? TypeNames.Find(name, wanted) ?? throw new FormatException($"there is no {(wanted == typeof(SceneComponent) ? "component" : wanted.Name)} \"{name}\"" + TypeNames.Suggest(name, wanted))
            : usual ?? throw new FormatException($"say which {wanted.Name} is meant, with \"type\"");
        if (typeof(Transform).IsAssignableFrom(found))
        {
            throw new FormatException($"{found.Name}: every object has a place already: \"at\", \"turn\", \"size\" and \"rect\" say where it is");
        }
        var isShared = CodeMarks.Inherits<OnePerObjectAttribute>(found);
        if (json.ValueKind == JsonValueKind.String)
        {
            return new ComponentPlan(found, null, FieldsPlan.Empty, key, isShared);
        }
        string? Word(string word) => json.TryGetProperty(word, out var said) ? said.ToString() : null;
        var alias = Word("as");
        if (AuthoredType.Of(found).PartName is not { } named)
        {
            return new ComponentPlan(found, alias, ReadFields(json, found, $"{thing}#{alias ?? found.Name}", "type", "as"), key, isShared);
        }
        // Components with a name can be added to a component of the template.
        var addsTo = Word("in");
        alias ??= Word(named.ContentName) ?? Word(named.Name);
        return new ComponentPlan(found, alias, ReadFields(json, found, $"{thing}#{alias ?? addsTo ?? found.Name}", "type", "as", "before", "in"), key, isShared) { Before = Word("before"), AddsTo = addsTo };
    }

    /// <param name="part">The type of a component that is written here without one.</param>
    public ValuePlan Read(JsonElement json, Type type, string thing, Type? part = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (json.ValueKind == JsonValueKind.Null)
        {
            return new ConstantPlan(null);
        }
        if (ReadConstant(json, type) is { } constant)
        {
            return new ConstantPlan(constant);
        }
        if (IsPart(json, type))
        {
            return ReadPart(json, type, thing, part);
        }
        if (typeof(DataAsset).IsAssignableFrom(type) && json.ValueKind == JsonValueKind.Object)
        {
            // Written where it is used, instead of in a file of its own.
            return new OwnAssetPlan(ReadRecord(json, type, thing));
        }
        if (typeof(EngineObject).IsAssignableFrom(type) || (type.IsInterface || type == typeof(TextAsset)) && json.ValueKind == JsonValueKind.String)
        {
            return ReadReference(Text(json), type);
        }
        if (typeof(AssetReference).IsAssignableFrom(type) && json.ValueKind == JsonValueKind.String)
        {
            var key = new ConstantPlan(Text(json));
            return new RecordPlan(type, new FieldsPlan([(AuthoredType.Of(type).Find(nameof(AssetReference.Key))!, key)]));
        }
        if (json.ValueKind == JsonValueKind.Array && AuthoredType.Of(type).RowFields is { } columns)
        {
            return ReadRow(json, type, columns, thing);
        }
        if (ElementOf(type) is { } element)
        {
            // A single one needs no brackets.
            return new ListPlan(type, element, json.ValueKind == JsonValueKind.Array ? ReadItems(json, element, thing, part) : [Read(json, element, thing, part)]);
        }
        if (json.ValueKind != JsonValueKind.Object)
        {
            throw new FormatException($"\"{json}\" is no {type.Name}");
        }
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
        {
            var parts = type.GetGenericArguments();
            return new MapPlan(type, json.EnumerateObject().Select(entry => (ReadKey(entry.Name, parts[0]), Read(entry.Value, parts[1], thing))).ToArray());
        }
        return ReadRecord(json, type, thing);
    }

    private static object? ReadConstant(JsonElement json, Type type)
    {
        if (type == typeof(string))
        {
            return Text(json);
        }
        if (type == typeof(bool))
        {
            return json.GetBoolean();
        }
        if (type.IsEnum)
        {
            return json.ValueKind == JsonValueKind.Number ? Enum.ToObject(type, json.GetInt32()) : ReadMember(Text(json), type);
        }
        if (type == typeof(int) && json.ValueKind is JsonValueKind.String or JsonValueKind.Array)
        {
            return ReadLayers(json);
        }
        if (type == typeof(char))
        {
            return Text(json) is [var letter] ? letter : throw new FormatException($"\"{json}\" is no single letter");
        }
        if (type.IsPrimitive)
        {
            if (json.ValueKind != JsonValueKind.Number)
            {
                throw new FormatException($"{json} is no number");
            }
            return type == typeof(long) ? json.GetInt64()
                : type == typeof(ulong) ? json.GetUInt64()
                : type == typeof(float) || type == typeof(double) || json.GetDouble() is var number && number == Math.Floor(number)
                    ? Convert.ChangeType(json.GetDouble(), type, CultureInfo.InvariantCulture)
                    : throw new FormatException($"{json} is no whole number");
        }
        if (type == typeof(object))
        {
            return json.ValueKind switch
            {
                JsonValueKind.String => json.GetString(),
                JsonValueKind.Number => json.GetDouble(),
                JsonValueKind.True or JsonValueKind.False => json.GetBoolean(),
                _ => throw new FormatException("only numbers, texts, true and false can stand here"),
            };
        }
        return ReadNumbers(json, type) ?? (json.ValueKind == JsonValueKind.String && AuthoredType.Of(type).HoldsOwnMembers ? ReadOwnMember(Text(json), type) : null);
    }

    private static object? ReadNumbers(JsonElement json, Type type)
    {
        if (type == typeof(Vector3))
        {
            return ReadVector3(json);
        }
        if (type == typeof(Vector2))
        {
            var v = Floats(json, 2);
            return new Vector2(v[0], v[1]);
        }
        if (type == typeof(Vector4))
        {
            var v = Floats(json, 4);
            return new Vector4(v[0], v[1], v[2], v[3]);
        }
        if (type == typeof(Vector2Int))
        {
            var v = Numbers(json, 2, static item => item.GetInt32());
            return new Vector2Int(v[0], v[1]);
        }
        if (type == typeof(Vector3Int))
        {
            var v = Numbers(json, 3, static item => item.GetInt32());
            return new Vector3Int(v[0], v[1], v[2]);
        }
        if (type == typeof(Quaternion))
        {
            return Quaternion.FromEuler(ReadVector3(json));
        }
        if (type == typeof(Rect))
        {
            var v = Floats(json, 4);
            return new Rect(v[0], v[1], v[2], v[3]);
        }
        if (type == typeof(Color))
        {
            return ReadColor(json);
        }
        if (type == typeof(Color32))
        {
            return (Color32)ReadColor(json);
        }
        return type == typeof(Curve) ? ReadCurve(json) : type == typeof(Gradient) ? ReadGradient(json) : null;
    }

    public static Vector3 ReadVector3(JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Number)
        {
            return Vector3.One * json.GetSingle();
        }
        var v = Floats(json, 3);
        return new Vector3(v[0], v[1], v[2]);
    }

    private static float[] Floats(JsonElement json, int count) => Numbers(json, count, static item => item.GetSingle());

    private static T[] Numbers<T>(JsonElement json, int count, Func<JsonElement, T> read)
    {
        if (json.ValueKind != JsonValueKind.Array || json.GetArrayLength() != count)
        {
            throw new FormatException($"{json} should be {count} numbers in a list");
        }
        return [.. json.EnumerateArray().Select(read)];
    }

    private static Color ReadColor(JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.String)
        {
            return Color.TryParse(json.GetString(), out var color) ? color : throw new FormatException($"\"{json}\" is no colour");
        }
        var v = Floats(json, json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 3 ? 3 : 4);
        return new Color(v[0], v[1], v[2], v.Length > 3 ? v[3] : 1);
    }

    // A single number is a constant curve. Keys without slopes are joined by straight lines.
    private static Curve ReadCurve(JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Number)
        {
            return Curve.Constant(json.GetSingle());
        }
        var hasEnds = json.ValueKind == JsonValueKind.Object;
        var keys = (!hasEnds ? json : json.TryGetProperty("keys", out var list) ? list : throw new FormatException("a curve has \"keys\"")).EnumerateArray()
            .Select(key => key.GetArrayLength() > 1 ? key.EnumerateArray().Select(item => item.GetSingle()).ToArray() : throw new FormatException($"{key} should be a time and a value"))
            .OrderBy(key => key[0]).ToArray();
        var curve = new Curve();
        for (var i = 0; i < keys.Length; i++)
        {
            var key = keys[i];
            float Slope(int from, int to) => from < 0 || to >= keys.Length || keys[to][0] == keys[from][0]
                ? 0
                : (keys[to][1] - keys[from][1]) / (keys[to][0] - keys[from][0]);
            curve.AddKey(new CurveKey(key[0], key[1], key.Length > 2 ? key[2] : Slope(i - 1, i), key.Length > 3 ? key[3] : key.Length > 2 ? key[2] : Slope(i, i + 1)));
        }
        if (hasEnds)
        {
            curve.Before = json.TryGetProperty("before", out var before) ? Enum.Parse<CurveEnds>(Text(before)) : CurveEnds.Hold;
            curve.After = json.TryGetProperty("after", out var after) ? Enum.Parse<CurveEnds>(Text(after)) : CurveEnds.Hold;
        }
        return curve;
    }

    private static Gradient ReadGradient(JsonElement json)
        => json.ValueKind == JsonValueKind.String
            ? new Gradient(new GradientKey(0, ReadColor(json)))
            : new Gradient([.. json.EnumerateArray().Select(key => key.GetArrayLength() == 2 ? new GradientKey(key[0].GetSingle(), ReadColor(key[1])) : throw new FormatException($"{key} should be a time and a colour"))]);

    // A layer's name is its number; a list of names is a mask of their bits.
    private static object ReadLayers(JsonElement json)
    {
        int Number(JsonElement name) => Layers.NumberOf(Text(name)) is var number and >= 0
            ? number
            : throw new FormatException($"there is no layer \"{name}\"");
        return json.ValueKind == JsonValueKind.String ? Number(json) : json.EnumerateArray().Aggregate(0, (mask, name) => mask | 1 << Number(name));
    }

    // Numbers in quotes would count as members too, whether there is one or not.
    private static object ReadMember(string name, Type type)
        => (char.IsLetter(name.FirstOrDefault()) || name.StartsWith('_')) && Enum.TryParse(type, name, out var member)
            ? member!
            : throw new FormatException($"{type.Name} has no member \"{name}\"" + Spelling.Suggest(name, Enum.GetNames(type)));

    private static object ReadOwnMember(string name, Type type)
        => type.GetField(name, BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy)?.GetValue(null) is { } member && type.IsInstanceOfType(member)
            ? member
            : throw new FormatException($"{type.Name} has no member \"{name}\""
                + Spelling.Suggest(name, type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy).Select(static field => field.Name)));

    private static object ReadKey(string text, Type type)
        => type == typeof(string) ? text
            : type.IsEnum ? ReadMember(text, type)
            : AuthoredType.Of(type).HoldsOwnMembers ? ReadOwnMember(text, type)
            : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

    private List<ValuePlan> ReadItems(JsonElement list, Type element, string thing, Type? part)
    {
        var items = new List<ValuePlan>(list.GetArrayLength());
        foreach (var item in list.EnumerateArray())
        {
            try
            {
                items.Add(Read(item, element, thing, part));
            }
            catch (Exception exception) when (Parts is not null && ContentProblems.IsMistake(exception) && typeof(SceneComponent).IsAssignableFrom(element))
            {
                // Only the component with the mistake is left out.
                ContentProblems.Report(file, thing, null, exception.Message);
            }
        }
        return items;
    }

    // A text can be a name, too; only parts are known by their class alone.
    private static bool IsPart(JsonElement json, Type type)
        => typeof(SceneComponent).IsAssignableFrom(type) && !typeof(Transform).IsAssignableFrom(type)
            && (json.ValueKind == JsonValueKind.Object
                || (json.ValueKind == JsonValueKind.String && CodeMarks.Inherits<PartAttribute>(type) && TypeNames.Find(json.GetString()!, type) is not null));

    private PartPlan ReadPart(JsonElement json, Type type, string thing, Type? usual)
    {
        if (Parts is not { } parts)
        {
            throw new FormatException("no component can be made here, only named");
        }
        var key = $"{file}:{_parts++}";
        var within = _within.ToArray();
        _within.Add(key);
        // The part keeps its place in the list before the parts inside of it.
        var place = parts.Count;
        parts.Add(null!);
        try
        {
            parts[place] = ReadComponent(json, type, thing, usual ?? (type.IsAbstract ? null : type), key) with { Within = within };
        }
        catch
        {
            parts.RemoveRange(place, parts.Count - place);
            throw;
        }
        finally
        {
            _within.RemoveAt(_within.Count - 1);
        }
        return new PartPlan(key);
    }

    private ValuePlan ReadReference(string text, Type type)
    {
        var isMarked = text.StartsWith(ResourceMark, StringComparison.Ordinal);
        if (!isMarked && (type.IsInterface || type == typeof(SceneObject) || typeof(SceneComponent).IsAssignableFrom(type)))
        {
            return new TreeReferencePlan(text, type);
        }
        var path = ContentFiles.Resolve(isMarked ? text[ResourceMark.Length..] : text, file);
        Needs.Add((path, type));
        return new ResourcePlan(path, type);
    }

    private RecordPlan ReadRecord(JsonElement json, Type type, string thing)
    {
        var actual = type;
        if (json.TryGetProperty("type", out var name))
        {
            actual = TypeNames.Find(Text(name), type) ?? throw new FormatException($"there is no {type.Name} of type \"{name}\"" + TypeNames.Suggest(Text(name), type));
        }
        if (actual.IsAbstract || actual.IsInterface)
        {
            throw new FormatException($"say which {actual.Name} is meant, with \"type\"");
        }
        return new RecordPlan(actual, ReadFields(json, actual, thing, "type"));
    }

    private RecordPlan ReadRow(JsonElement row, Type type, string[] columns, string thing)
    {
        if (row.GetArrayLength() > columns.Length)
        {
            throw new FormatException($"{row} is longer than {string.Join(", ", columns)}");
        }
        var fields = columns.Take(row.GetArrayLength()).Select(AuthoredType.Of(type).Find).ToArray();
        return new RecordPlan(type, new FieldsPlan([.. fields.Select((field, i) => (field!, Read(row[i], field!.Type, thing)))], thing));
    }

    private static Type? ElementOf(Type type)
    {
        if (type.IsArray)
        {
            return type.GetElementType();
        }
        for (var at = type; at is not null; at = at.BaseType)
        {
            if (at.IsGenericType && at.GetGenericArguments().Length == 1 && typeof(System.Collections.IEnumerable).IsAssignableFrom(at))
            {
                return at.GetGenericArguments()[0];
            }
        }
        return null;
    }

    private static string Text(JsonElement json)
        => json.ValueKind == JsonValueKind.String ? json.GetString()! : throw new FormatException($"{json} should be a text in quotes");
}
