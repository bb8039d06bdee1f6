/*
 * Turns a live scene object or a data asset into indented JSON text. Each Write call makes one
 * writer over a memory stream; objects are written recursively with their place, components and
 * children, and WriteFields goes through the members that AuthoredType lists for a type. Values
 * take a path from WriteValue through WriteParts to WriteKnown, and come back to WriteFields for
 * records with members of their own. References become texts through PathOf, which needs the top
 * object of the written tree to count from.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Content;

/// <summary>Writes objects and data assets in the form of content files, without fields that have their default value.</summary>
public sealed class ContentWriter
{
    private static readonly JsonWriterOptions s_options = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Utf8JsonWriter _json;
    /// <summary>
    /// Null while a data asset is written. PathOf then finds no place inside a tree, so such an
    /// asset can only refer to resources.
    /// </summary>
    private readonly SceneObject? _top;

    private ContentWriter(Utf8JsonWriter json, SceneObject? top) => (_json, _top) = (json, top);

    /// <summary>An object with all below it, as a template file.</summary>
    public static string Write(SceneObject top) => Write(top, writer => writer.WriteObject(top, true));

    public static string Write(DataAsset asset) => Write(null, writer =>
    {
        writer._json.WriteStartObject();
        writer._json.WriteString("type", TypeNames.NameOf(asset.GetType(), typeof(DataAsset)));
        writer.WriteFields(asset);
        writer._json.WriteEndObject();
    });

    private static string Write(SceneObject? top, Action<ContentWriter> write)
    {
        using var stream = new MemoryStream();
        // The JSON writer holds text back until it is disposed, so its block must end before the
        // stream is read.
        using (var json = new Utf8JsonWriter(stream, s_options))
        {
            write(new ContentWriter(json, top));
        }
        return Encoding.UTF8.GetString(stream.ToArray()) + "\n";
    }

    private void WriteObject(SceneObject thing, bool isTop)
    {
        _json.WriteStartObject();
        // Objects below the top need their name in the file, because PathOf builds references from
        // these names.
        if (!isTop)
        {
            _json.WriteString("name", thing.Name);
        }
        if (!thing.ActiveSelf)
        {
            _json.WriteBoolean("active", false);
        }
        // A layer is written only where it differs from the parent's, since a missing one takes
        // the parent's. Below a parent on layer 5, a child on 5 writes nothing, but a child on 0
        // must name its layer.
        var inherited = thing.Transform.ParentOrNull?.SceneObject.Layer ?? 0;
        if (thing.Layer != inherited)
        {
            _json.WriteString("layer", Layers.NameOf(thing.Layer));
        }
        WriteText("tag", thing.Tag);
        WriteText("id", thing.StableId);
        WritePlace(thing.Transform);
        // The transform is left out here because WritePlace has already written it.
        var components = thing.ComponentList.Where(static component => component is not Transform && !component.IsMissing).ToArray();
        if (components.Length > 0)
        {
            _json.WriteStartArray("components");
            foreach (var component in components)
            {
                _json.WriteStartObject();
                _json.WriteString("type", TypeNames.NameOf(component.GetType(), typeof(SceneComponent)));
                // References use the same NameOf, so the alias written here is the one that PathOf
                // puts after the "#".
                if (NameOf(component) is { } alias)
                {
                    _json.WriteString("as", alias);
                }
                WriteFields(component);
                _json.WriteEndObject();
            }
            _json.WriteEndArray();
        }
        if (thing.Transform.ChildCount > 0)
        {
            _json.WriteStartArray("children");
            foreach (var child in thing.Transform.Children)
            {
                WriteObject(child.SceneObject, false);
            }
            _json.WriteEndArray();
        }
        _json.WriteEndObject();
    }

    private void WritePlace(Transform place)
    {
        // A rectangle keeps its whole place in its own fields, so "at", "turn" and "size" are not
        // written for it. The "rect" object is written even when all its fields are usual and it
        // stays empty.
        if (place is RectTransform)
        {
            _json.WriteStartObject("rect");
            WriteFields(place);
            _json.WriteEndObject();
            return;
        }
        WriteUnless("at", place.LocalPosition, Vector3.Zero);
        // The comparison sees the rounded degrees: a turn of 0.0004 becomes 0 and is left out.
        WriteUnless("turn", Degrees(place.LocalRotation), Vector3.Zero);
        WriteUnless("size", place.LocalScale, Vector3.One);
    }

    private void WriteText(string name, string text)
    {
        if (text.Length > 0)
        {
            _json.WriteString(name, text);
        }
    }

    private void WriteUnless(string name, Vector3 value, Vector3 usual)
    {
        if (!value.Equals(usual))
        {
            _json.WritePropertyName(name);
            WriteNumbers(value.X, value.Y, value.Z);
        }
    }

    // Only where the type alone would not lead to it.
    private static string? NameOf(SceneComponent component)
    {
        // Only the exact type counts, not subclasses. The second of two components of type Lamp is
        // called "Lamp2", while a single one gets null and is found by its type. The number
        // follows the order in the component list.
        var alike = component.SceneObject.ComponentList.Where(other => other.GetType() == component.GetType()).ToList();
        return alike.Count > 1 ? $"{component.GetType().Name}{alike.IndexOf(component) + 1}" : null;
    }

    private void WriteFields(object target)
    {
        (target as IContentHooks)?.BeforeWrite();
        // Must come after BeforeWrite, which may still change the fields that are compared below.
        // Without a usual object to compare with, every member is written.
        var usual = MakeUsual(target.GetType());
        foreach (var member in AuthoredType.Of(target.GetType()).Members)
        {
            var value = member.Get(target);
            if (usual is not null && IsSame(value, member.Get(usual)))
            {
                continue;
            }
            _json.WritePropertyName(member.Name);
            WriteValue(value, member.Type);
        }
    }

    // A new object shows the default values. Components can't exist alone, but their fields have default values too.
    private static object? MakeUsual(Type type)
    {
        try
        {
            // Engine objects other than components get no usual object, so all their fields are
            // written. A type without a parameterless constructor, or whose constructor throws,
            // ends in the catch with the same result.
            return type.IsSubclassOf(typeof(EngineObject)) && !type.IsSubclassOf(typeof(SceneComponent)) ? null : Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception exception) when (exception is MissingMethodException or System.Reflection.TargetInvocationException)
        {
            return null;
        }
    }

    /// <summary>
    /// Lists are the same if their items are equal in order, so a new [1, 2] matches a default [1,
    /// 2]. Maps are not IList and lists within lists are compared only by Equals, so these are
    /// usually written even with unchanged content.
    /// </summary>
    private static bool IsSame(object? one, object? other)
        => Equals(one, other) || (one is IList some && other is IList others && some.Cast<object?>().SequenceEqual(others.Cast<object?>()));

    private void WriteValue(object? value, Type declared)
    {
        // The order of cases matters: text, flags, enums and letters are IConvertible too, and
        // would be taken for whole numbers if that case came first.
        switch (value)
        {
            case null or EngineObject { IsMissing: true }:
                _json.WriteNullValue();
                break;
            case string text:
                _json.WriteStringValue(text);
                break;
            case bool flag:
                _json.WriteBooleanValue(flag);
                break;
            // A value without a name turns into digits, such as "7" or "-1". It fails this test
            // and is written as a number by the IConvertible case.
            case Enum member when member.ToString() is var name && !char.IsAsciiDigit(name[0]) && name[0] != '-':
                _json.WriteStringValue(name);
                break;
            case char letter:
                _json.WriteStringValue(letter.ToString());
                break;
            case float number:
                _json.WriteNumberValue(number);
                break;
            case double number:
                _json.WriteNumberValue(number);
                break;
            // Has a case of its own because values above long.MaxValue would overflow in
            // Convert.ToInt64.
            case ulong number:
                _json.WriteNumberValue(number);
                break;
            case IConvertible number:
                _json.WriteNumberValue(Convert.ToInt64(number));
                break;
            case EngineObject thing:
                _json.WriteStringValue(PathOf(thing));
                break;
            case AssetReference reference:
                _json.WriteStringValue(reference.Key);
                break;
            default:
                WriteParts(value, declared);
                break;
        }
    }

    private void WriteParts(object value, Type declared)
    {
        // Maps come before lists, as a map is also enumerable and would otherwise become an array
        // of pairs.
        if (value is IDictionary map)
        {
            _json.WriteStartObject();
            foreach (DictionaryEntry entry in map)
            {
                _json.WritePropertyName(entry.Key.ToString()!);
                WriteValue(entry.Value, value.GetType().GetGenericArguments()[1]);
            }
            _json.WriteEndObject();
        }
        else if (value is not Curve and not Gradient and IEnumerable list)
        {
            // The declared type of the items goes along, so that WriteParts can tell which items
            // need a "type". An array knows it directly, a generic list by its first type
            // argument; otherwise object is assumed.
            var element = value.GetType().IsArray ? value.GetType().GetElementType()! : value.GetType().GetGenericArguments().FirstOrDefault() ?? typeof(object);
            _json.WriteStartArray();
            foreach (var item in list)
            {
                WriteValue(item, element);
            }
            _json.WriteEndArray();
        }
        else if (!WriteKnown(value))
        {
            if (AuthoredType.Of(value.GetType()) is { HoldsOwnMembers: true } own)
            {
                // Such a value is written as the name of the public static field that holds this
                // very instance. An instance that no such field holds makes First throw.
                _json.WriteStringValue(own.Type.GetFields().First(field => field.IsStatic && field.GetValue(null) == value).Name);
                return;
            }
            _json.WriteStartObject();
            // The type is written only where the declaration doesn't settle it, as for a subclass.
            // A nullable struct is unwrapped first, because its boxed value has the plain type.
            if (value.GetType() != (Nullable.GetUnderlyingType(declared) ?? declared))
            {
                _json.WriteString("type", TypeNames.NameOf(value.GetType(), declared));
            }
            WriteFields(value);
            _json.WriteEndObject();
        }
    }

    /// <summary>
    /// Returns false before anything is written, so WriteParts can still choose another form.
    /// </summary>
    private bool WriteKnown(object value)
    {
        switch (value)
        {
            case Vector2 v:
                WriteNumbers(v.X, v.Y);
                return true;
            case Vector3 v:
                WriteNumbers(v.X, v.Y, v.Z);
                return true;
            case Vector4 v:
                WriteNumbers(v.X, v.Y, v.Z, v.W);
                return true;
            case Vector2Int v:
                // Whole numbers don't go through WriteNumbers, because a float can't hold all of
                // them: 16777217 would become 16777216.
                JsonSerializer.Serialize(_json, new[] { v.X, v.Y });
                return true;
            case Vector3Int v:
                JsonSerializer.Serialize(_json, new[] { v.X, v.Y, v.Z });
                return true;
            case Quaternion q:
                WriteKnown(Degrees(q));
                return true;
            case Rect r:
                WriteNumbers(r.X, r.Y, r.Width, r.Height);
                return true;
            case Color c:
                WriteNumbers(c.R, c.G, c.B, c.A);
                return true;
            case Color32 c:
                // Two hex digits for each channel, alpha last: 255, 128, 0, 255 gives "#ff8000ff".
                _json.WriteStringValue($"#{c.R:x2}{c.G:x2}{c.B:x2}{c.A:x2}");
                return true;
            case Curve curve:
                WriteCurve(curve);
                return true;
            case Gradient gradient:
                _json.WriteStartArray();
                foreach (var key in gradient.Keys)
                {
                    // Each key is a pair of its time and its color, as in [0.5, [1, 0, 0, 1]].
                    _json.WriteStartArray();
                    _json.WriteNumberValue(key.Time);
                    WriteKnown(key.Color);
                    _json.WriteEndArray();
                }
                _json.WriteEndArray();
                return true;
            default:
                return false;
        }
    }

    private void WriteCurve(Curve curve)
    {
        _json.WriteStartObject();
        _json.WriteStartArray("keys");
        foreach (var key in curve.Keys)
        {
            // Four numbers in a fixed order, as nothing in the file names them.
            WriteNumbers(key.Time, key.Value, key.InSlope, key.OutSlope);
        }
        _json.WriteEndArray();
        _json.WriteString("before", curve.Before.ToString());
        _json.WriteString("after", curve.After.ToString());
        _json.WriteEndObject();
    }

    // Rounded, or turns would drift a little each time they are saved.
    private static Vector3 Degrees(Quaternion turn) => new(MathF.Round(turn.Euler.X, 3), MathF.Round(turn.Euler.Y, 3), MathF.Round(turn.Euler.Z, 3));

    private void WriteNumbers(params ReadOnlySpan<float> numbers)
    {
        _json.WriteStartArray();
        foreach (var number in numbers)
        {
            // JSON has no form for NaN or infinity, so the writer throws an ArgumentException for
            // them.
            _json.WriteNumberValue(number);
        }
        _json.WriteEndArray();
    }

    // Within the tree the way from its top, else the resource.
    private string PathOf(EngineObject thing)
    {
        var owner = thing as SceneObject ?? (thing as SceneComponent)?.SceneObject;
        // Resources are checked first, so an object that is one is named by its resource path even
        // if it stands in the written tree. Objects get the mark before the path, other resources
        // the plain path.
        if (owner is null || Resources.PathOf(owner) is not null)
        {
            var path = Resources.PathOf(owner ?? thing) ?? throw new InvalidOperationException($"{thing} is no resource, so no file can name it.");
            return owner is null ? path : ValueReader.ResourceMark + path;
        }
        var names = new List<string>();
        // Climbs to the top, whose own name is left out: an Arm in a Body below the top gives
        // "Body/Arm", and the top itself ".". Running out of parents means that the object is not
        // in this tree.
        for (var at = owner.Transform; at.SceneObject != _top; at = at.ParentOrNull ?? throw new InvalidOperationException($"{thing} stands outside of what is written."))
        {
            names.Insert(0, at.SceneObject.Name);
        }
        var place = names.Count == 0 ? "." : string.Join('/', names);
        // Siblings can share a name, so the path is followed back to check that it leads to this
        // object.
        if (names.Count > 0 && _top!.Transform.Find(place) != owner.Transform)
        {
            throw new InvalidOperationException($"\"{place}\" leads to another object of that name, so no file can name this one.");
        }
        // A component adds its alias or type name, as in "Body/Arm#Lamp2". A transform is named by
        // the path of its object alone.
        return thing is SceneComponent component && thing is not Transform ? $"{place}#{NameOf(component) ?? component.GetType().Name}" : place;
    }
}
