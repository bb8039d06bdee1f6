using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Content;

/// <summary>Reads template and scene files. Works on any thread: it makes plans, not objects.</summary>
internal sealed partial class TreeReader
{
    private static readonly JsonDocumentOptions s_options = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        MaxDepth = JsonText.MaxDepth,
    };

    // Some programs write this byte order mark at the start of a file.
    private static readonly byte[] s_mark = [0xEF, 0xBB, 0xBF];

    private static readonly string[] s_words = ["name", "use", "at", "turn", "size", "active", "layer", "tag", "id", "rect", "components", "children", "set", "with", "needs", "takes"];

    // Templates are read once, however often they are placed. Those of places that were left long ago are read again, as all of them
    // together take fifty megabytes. So many belong to three or four areas.
    private const int MostTemplates = 400;
    private static Recent<TemplatePlan> s_templates = new(MostTemplates);

    // The templates that this thread is reading, each for the one before it: one that comes up again would never end.
    [ThreadStatic]
    private static Stack<string>? s_within;

    // Values that a template always gets, even if its user doesn't set them.
    private static readonly string[] s_given = ["name", "id"];

    // Whether templates have gaps, by their paths.
    private static ConcurrentDictionary<string, bool> s_takesValues = new();

    // Separates the two files in the name of a filled template: the one that gives the values, and the template.
    public const string Fills = " > ";

    // "Path/To/Object.use" among the changes of a copy puts another template or model in that place.
    private const string UseChange = ".use";

    private readonly string _file;
    private readonly ValueReader _values;
    private bool _takesId;

    private TreeReader(string file) => (_file, _values) = (file, new ValueReader(file));

    public static JsonElement Parse(AssetFile file)
    {
        try
        {
            // The bytes are parsed where they lie, as the parser would turn a text into bytes again.
            return Rows.WriteOut(JsonDocument.Parse(file.Bytes.AsMemory(file.Bytes.AsSpan().StartsWith(s_mark) ? s_mark.Length : 0), s_options).RootElement);
        }
        catch (Exception exception) when (exception is not JsonException && ContentProblems.IsMistake(exception))
        {
            throw new ContentException(file.Path, null, "rows", exception.Message, exception);
        }
        catch (JsonException exception)
        {
            throw new ContentException(file.Path, null, null, $"line {exception.LineNumber + 1}: {exception.Message.Split(" LineNumber")[0]}", exception);
        }
    }

    /// <summary>The template can only be used with values.</summary>
    public static bool NeedsValues(AssetFile file)
        => Parse(file) is { ValueKind: JsonValueKind.Object } json && json.TryGetProperty("needs", out var needs) && needs.ValueKind == JsonValueKind.Array && needs.GetArrayLength() > 0;

    /// <param name="user">The file that gives it values, if any does.</param>
    public static TemplatePlan ReadTemplate(AssetFile file, string? user = null, JsonElement? values = null)
    {
        // When all is forgotten while a file is still being read, its plan must not join the new ones.
        var templates = s_templates;
        var called = user is null ? file.Path : user + Fills + file.Path;
        if (templates.Find(called + values) is { } known)
        {
            return known;
        }
        var within = s_within ??= new Stack<string>();
        if (within.Contains(file.Path))
        {
            throw new ContentException(within.Peek(), null, "use", $"\"{file.Path}\" is placed inside itself");
        }
        within.Push(file.Path);
        var mistakes = new List<string>();
        try
        {
            var name = file.Path[(file.Path.LastIndexOf('/') + 1)..];
            var reader = new TreeReader(called);
            ObjectPlan root;
            using (ContentProblems.Collect(mistakes))
            {
                root = reader.ReadObject(reader.FillGaps(Parse(file), values, name), name, "");
            }
            return templates.Add(called + values, reader.ToPlan([root], mistakes.FirstOrDefault()));
        }
        finally
        {
            within.Pop();
            mistakes.ForEach(ContentProblems.Report);
        }
    }

    /// <summary>Forgets all files, for another content folder or changed files.</summary>
    public static void Forget() => (s_templates, s_takesValues) = (new(MostTemplates), new());

    public static TemplatePlan ReadScene(AssetFile file)
    {
        var json = Parse(file);
        if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty("objects", out var objects) || objects.ValueKind != JsonValueKind.Array)
        {
            throw new ContentException(file.Path, null, "objects", "a scene is a list of objects");
        }
        var reader = new TreeReader(file.Path);
        return reader.ToPlan(reader.ReadObjects(objects, ""));
    }

    // A template lists the values that it "needs", and those that it "takes" with their defaults, which can contain the former. All other
    // values are passed on to the template that it uses itself.
    private JsonElement FillGaps(JsonElement json, JsonElement? given, string name)
    {
        if (given is null && !TakesValues(json))
        {
            return json;
        }
        string[] needs = json.TryGetProperty("needs", out var needed) ? [.. needed.EnumerateArray().Select(static need => need.GetString()!)] : [];
        // Every template can use the name and the id of the object that uses it.
        Dictionary<string, JsonElement> values = new() { ["name"] = JsonText.Write(writer => writer.WriteStringValue(name)), ["id"] = default };
        foreach (var word in s_given.Concat(needs))
        {
            if (given?.TryGetProperty(word, out var said) is true)
            {
                values[word] = said;
            }
        }
        if (json.TryGetProperty("takes", out var takes))
        {
            foreach (var usual in new Gaps(values).Fill(takes).EnumerateObject())
            {
                values[usual.Name] = usual.Value;
            }
        }
        Dictionary<string, JsonElement> others = [];
        foreach (var value in given?.EnumerateObject().AsEnumerable() ?? [])
        {
            var isOwn = values.ContainsKey(value.Name) || Array.IndexOf(needs, value.Name) >= 0;
            if (isOwn)
            {
                values[value.Name] = value.Value;
            }
            if (!isOwn || Array.IndexOf(s_given, value.Name) >= 0)
            {
                others[value.Name] = value.Value;
            }
        }
        if (Array.Find(needs, need => !values.ContainsKey(need)) is { } missing)
        {
            // The file that uses the template is to blame, not the template.
            throw new ContentException(_file.Split(Fills)[0], null, "with", $"\"{name}\" needs \"{missing}\"");
        }
        var gaps = new Gaps(values);
        _takesId = OwnId().IsMatch(json.GetRawText());
        json = gaps.Fill(json);
        foreach (var unknown in gaps.Missing)
        {
            ContentProblems.Report(_file, name, null, $"\"${unknown}\" is neither among what it needs nor what it takes");
        }
        if (json.TryGetProperty("use", out _))
        {
            return HandOn(json, others);
        }
        foreach (var unknown in others.Keys.Except(s_given))
        {
            ContentProblems.Report(_file, name, "with", $"it does nothing with \"{unknown}\"" + Spelling.Suggest(unknown, FindTaken().Concat(needs).Concat(values.Keys)));
        }
        return json;
    }

    // The values that the templates on the way here take.
    private IEnumerable<string> FindTaken() => _file.Split(Fills).Select(static path => ContentFiles.Open(path, TemplateReader.Ending)).OfType<AssetFile>().Select(Parse)
        .SelectMany(static json => json.TryGetProperty("takes", out var takes) ? takes.EnumerateObject().Select(static taken => taken.Name) : []);

    private static bool TakesValues(JsonElement json)
        => json.ValueKind == JsonValueKind.Object && (json.TryGetProperty("needs", out _) || json.TryGetProperty("takes", out _));

    // Most don't, and needn't be read to know it.
    private static bool MayTakeValues(ReadOnlySpan<byte> file) => file.IndexOf("\"needs\""u8) >= 0 || file.IndexOf("\"takes\""u8) >= 0;

    private static JsonElement HandOn(JsonElement json, Dictionary<string, JsonElement> values) => JsonText.Write(writer =>
    {
        foreach (var own in json.TryGetProperty("with", out var with) ? with.EnumerateObject().AsEnumerable() : [])
        {
            values[own.Name] = own.Value;
        }
        writer.WriteStartObject();
        foreach (var property in json.EnumerateObject().Where(static property => property.Name != "with"))
        {
            property.WriteTo(writer);
        }
        writer.WritePropertyName("with");
        Write(values).WriteTo(writer);
        writer.WriteEndObject();
    });

    private static JsonElement Write(Dictionary<string, JsonElement> values) => JsonText.Write(writer =>
    {
        writer.WriteStartObject();
        foreach (var (name, value) in values)
        {
            writer.WritePropertyName(name);
            value.WriteTo(writer);
        }
        writer.WriteEndObject();
    });

    private List<ObjectPlan> ReadObjects(JsonElement list, string parent)
    {
        var plans = new List<ObjectPlan>();
        foreach (var json in list.EnumerateArray())
        {
            try
            {
                if (json.ValueKind == JsonValueKind.Object && json.TryGetProperty("all", out var folder))
                {
                    plans.AddRange(ReadFolder(folder.GetString() ?? ""));
                }
                else
                {
                    plans.Add(ReadObject(json, null, parent));
                }
            }
            catch (ContentException exception)
            {
                // Only the object with the mistake is left out.
                ContentProblems.Report(exception.Message);
            }
        }
        return plans;
    }

    // Each template of a folder stands where it says itself, so that adding one changes no other file.
    private IEnumerable<ObjectPlan> ReadFolder(string folder)
    {
        foreach (var path in ContentFiles.FindThings(folder).Where(static path => ContentFiles.Find(path).Any(static entry => entry.Ending == TemplateReader.Ending)))
        {
            Frame.Garbage.WaitForRoom();
            if (ReadThing(path) is { } use)
            {
                yield return new ObjectPlan { Name = use.Roots[0].Name, Use = use, StandsAlone = true };
            }
        }
    }

    // A thing with a mistake is left out completely, as the player could get stuck in an incomplete one.
    private static TemplatePlan? ReadThing(string path)
    {
        var mistakes = new List<string>();
        TemplatePlan? plan = null;
        using (ContentProblems.Collect(mistakes))
        {
            try
            {
                plan = ReadFound(path);
            }
            catch (ContentException exception)
            {
                mistakes.Add(exception.Message);
            }
        }
        if (ContentProblems.TellsAll)
        {
            mistakes.ForEach(ContentProblems.Report);
        }
        else if ((mistakes.FirstOrDefault() ?? plan?.FindMistake()) is { } mistake)
        {
            ContentProblems.ReportLeftOut(path, mistake);
            return null;
        }
        return plan;
    }

    /// <param name="fileName">The default name of a template's top object. All other objects get the name of their template.</param>
    private ObjectPlan ReadObject(JsonElement json, string? fileName, string parent)
    {
        var name = fileName ?? "Object";
        try
        {
            if (json.ValueKind != JsonValueKind.Object)
            {
                throw new FormatException("an object stands in braces");
            }
            json = ContentWords.SpellOut(json, ContentWords.Objects);
            // The name first, for the message about a template that isn't there.
            var hasName = json.TryGetProperty("name", out var own);
            name = hasName ? own.GetString() ?? throw new FormatException("\"name\" is a text") : name;
            var use = json.TryGetProperty("use", out var path) ? FindTemplate(path.GetString() ?? throw new FormatException("\"use\" names a template or a model"), json, name) : null;
            name = hasName ? name : fileName ?? use?.Roots[0].Name ?? name;
            return ReadObject(json, name, parent + name, use);
        }
        catch (Exception exception) when (ContentProblems.IsMistake(exception))
        {
            throw new ContentException(_file, parent + name, null, exception.Message, exception);
        }
    }

    private ObjectPlan ReadObject(JsonElement json, string name, string path, TemplatePlan? use)
    {
        Vector3? position = null, scale = null;
        Quaternion? rotation = null;
        bool? isActive = null;
        int? layer = null;
        string? tag = null, id = null;
        FieldsPlan? rect = null;
        List<ComponentPlan> components = [];
        List<ObjectPlan> children = [];
        List<(string, JsonElement)> changes = [];
        foreach (var property in json.EnumerateObject())
        {
            var value = property.Value;
            try
            {
                switch (property.Name)
                {
                    case "name" or "use" or "with" or "needs" or "takes":
                        break;
                    case "at":
                        position = ValueReader.ReadVector3(value);
                        break;
                    case "turn":
                        // A single number turns around the upright axis.
                        rotation = Quaternion.FromEuler(value.ValueKind == JsonValueKind.Number ? new Vector3(0, value.GetSingle()) : ValueReader.ReadVector3(value));
                        break;
                    case "size":
                        scale = ValueReader.ReadVector3(value);
                        break;
                    case "active":
                        isActive = value.GetBoolean();
                        break;
                    case "layer":
                        layer = ReadLayer(value, path);
                        break;
                    case "tag":
                        tag = value.GetString();
                        break;
                    case "id":
                        id = value.GetString();
                        break;
                    case "rect":
                        rect = _values.ReadFields(value, typeof(RectTransform), path);
                        break;
                    case "components":
                        ReadComponents(value, path, components);
                        break;
                    case "children":
                        children = ReadObjects(value, path + "/");
                        break;
                    case "set" when use is not null:
                        ReadChanges(value, path, ref use, changes);
                        break;
                    default:
                        if (!ReadWord(property.Name, value, path, components))
                        {
                            ContentProblems.Report(_file, path, property.Name, "objects have no such value" + Spelling.Suggest(property.Name, s_words.Concat(TypeNames.Words).Concat(ContentWords.Of(ContentWords.Objects))));
                        }
                        break;
                }
            }
            catch (Exception exception) when (ContentProblems.IsMistake(exception))
            {
                ContentProblems.Report(_file, path, property.Name, exception.Message);
            }
        }
        return new ObjectPlan
        {
            Name = name,
            Use = use,
            Changes = changes,
            Position = position,
            Rotation = rotation,
            Scale = scale,
            IsActive = isActive,
            Layer = layer,
            Tag = tag,
            Id = use is { TakesId: true } ? null : id,
            Rect = rect,
            Components = components,
            Children = children,
        };
    }

    private int? ReadLayer(JsonElement name, string path)
    {
        var layer = Layers.NumberOf(name.GetString() ?? "");
        if (layer >= 0)
        {
            return layer;
        }
        ContentProblems.Report(_file, path, "layer", $"there is no layer \"{name}\"");
        return null;
    }

    // The changes to the template: replaced parts are applied at once, values when the object is built.
    private void ReadChanges(JsonElement json, string path, ref TemplatePlan use, List<(string, JsonElement)> changes)
    {
        foreach (var change in json.EnumerateObject())
        {
            if (change.Name.EndsWith(UseChange, StringComparison.Ordinal))
            {
                use = Exchange(use, change.Name[..^UseChange.Length], change.Value.GetString() ?? "", path);
            }
            else
            {
                changes.Add((change.Name, change.Value));
                Foresee(change.Name, change.Value, use);
            }
        }
    }

    // Starts reading the assets in a change in the background. Mistakes in it are reported later, when the change is applied.
    private void Foresee(string change, JsonElement value, TemplatePlan use)
    {
        var (mark, dot) = (change.IndexOf('#'), change.LastIndexOf('.'));
        if (mark < 0 || dot < mark || (TypeNames.Find(change[(mark + 1)..dot], typeof(SceneComponent)) ?? use.FindType(change[(mark + 1)..dot])) is not { } type
            || AuthoredType.Of(type).Find(change[(dot + 1)..]) is not { } member || AuthoredType.Of(member.Type).IsPlain)
        {
            return;
        }
        var values = new ValueReader(_file);
        using (ContentProblems.Collect([]))
        {
            try
            {
                values.Read(value, member.Type, change);
            }
            catch (Exception exception) when (ContentProblems.IsMistake(exception))
            {
            }
        }
        _values.Needs.AddRange(values.Needs);
    }

    private TemplatePlan Exchange(TemplatePlan use, string place, string other, string path)
    {
        if (use.With(place.Split('/'), FindTemplate(other)) is { } exchanged)
        {
            return exchanged;
        }
        ContentProblems.Report(_file, path, place + UseChange, $"there is no object \"{place}\" in it");
        return use;
    }

    private void ReadComponents(JsonElement list, string path, List<ComponentPlan> into)
    {
        foreach (var json in list.EnumerateArray())
        {
            // Components that are written inside of this one come after it in the list.
            List<ComponentPlan> inside = [];
            try
            {
                _values.Parts = inside;
                into.Add(_values.ReadComponent(json, typeof(SceneComponent), path));
                into.AddRange(inside);
            }
            catch (Exception exception) when (ContentProblems.IsMistake(exception))
            {
                ContentProblems.Report(_file, path, null, exception.Message);
            }
        }
        _values.Parts = null;
    }

    // A field of a component that the object says itself.
    private bool ReadWord(string name, JsonElement value, string path, List<ComponentPlan> into)
    {
        if (TypeNames.FindWord(name) is not var (type, word))
        {
            return false;
        }
        var member = AuthoredType.Of(type).Find(word.Field) ?? throw new FormatException($"{type.Name} has no field {word.Field}");
        List<ComponentPlan> inside = [];
        _values.Parts = inside;
        var field = _values.Read(value, member.Type, path, word.Part);
        _values.Parts = null;
        if (word.Needs is { } needed)
        {
            into.Add(new ComponentPlan(needed, null, FieldsPlan.Empty, IsShared: true));
        }
        into.Add(new ComponentPlan(type, null, new FieldsPlan([(member, field)], path), IsShared: true));
        into.AddRange(inside);
        return true;
    }

    private TemplatePlan ToPlan(IReadOnlyList<ObjectPlan> roots, string? mistake = null)
        => new(_file, roots, _values.Needs, mistake) { TakesId = _takesId || (roots is [{ Use.TakesId: true }]) };

    [GeneratedRegex("\"id\": *\"\\$id\"")]
    private static partial Regex OwnId();

    private TemplatePlan FindTemplate(string path, JsonElement? user = null, string name = "")
    {
        var found = ContentFiles.Resolve(path, _file);
        if (user is not { } json || ContentFiles.Open(found, TemplateReader.Ending) is not { } file)
        {
            return ReadFound(found);
        }
        var values = new Dictionary<string, JsonElement> { ["name"] = JsonText.Write(writer => writer.WriteStringValue(name)) };
        if (json.TryGetProperty("id", out var id))
        {
            values["id"] = id;
        }
        foreach (var own in json.TryGetProperty("with", out var with) ? with.EnumerateObject().AsEnumerable() : [])
        {
            values[own.Name] = own.Value;
        }
        return values.Keys.All(s_given.Contains) && !s_takesValues.GetOrAdd(file.Path, static (_, read) => MayTakeValues(read.Bytes) && TakesValues(Parse(read)), file)
            ? ReadFound(found)
            : ReadTemplate(file, _file, Write(values));
    }

    private static TemplatePlan ReadFound(string path)
        => s_templates.Find(path) is { } known ? known
            : ContentFiles.Open(path, TemplateReader.Ending) is { } file ? ReadTemplate(file)
            : ContentFiles.Find(path).Any(static entry => entry.Ending == Drawing.GlbReader.Ending)
                ? new TemplatePlan(path, [new ObjectPlan { Name = path[(path.LastIndexOf('/') + 1)..], Model = path }], [(path, typeof(SceneObject))])
            : throw new FormatException($"there is no template or model \"{path}\"" + ContentFiles.Suggest(path, TemplateReader.Ending, Drawing.GlbReader.Ending));
}
