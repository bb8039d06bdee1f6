using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>The value of a field at a moment: a number, a colour or a direction, depending on the field.</summary>
public sealed class FieldKey : TimelineKey
{
    /// <summary>For a switch, 0 is off.</summary>
    public float Value;

    public Color? Color;

    public Vector3? Vector;
}

/// <summary>
/// Drives an authored field or property of a component, private ones too, by the name it has in the code. Whole numbers,
/// switches and enumerations jump from key to key, everything else glides.
/// </summary>
public sealed class FieldTrack : TimelineTrack
{
    /// <summary>The component's type; empty takes the first that has the field.</summary>
    public string Component = "";

    public string Field = "";

    public List<FieldKey> Keys = [];

    private KeyLine<float, FloatKind>? _values;
    private KeyLine<Color, ColorKind>? _colors;
    private KeyLine<Vector3, Vector3Kind>? _vectors;

    public override float End => TimelineKey.EndOf(Keys);

    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player)
    {
        _values ??= KeyLine<float, FloatKind>.From(Keys, static key => key.Value);
        _colors ??= KeyLine<Color, ColorKind>.From(Keys, static key => key.Color);
        _vectors ??= KeyLine<Vector3, Vector3Kind>.From(Keys, static key => key.Vector);
        return new Driver(this);
    }

    internal override IEnumerable<string> FindMistakes(TimelinePlayer player)
    {
        var mistakes = base.FindMistakes(player);
        var bound = player.GetBinding(this);
        if (!Alive(bound) || Alive(FindComponent(bound)))
        {
            return mistakes;
        }
        var fields = Candidates(bound).SelectMany(static component => AuthoredType.Of(component.GetType()).Members).Select(static member => member.Name);
        return mistakes.Append($"finds no field \"{Field}\" on {bound}" + Spelling.Suggest(Field, fields));
    }

    private static IReadOnlyList<SceneComponent> Candidates(EngineObject bound) => bound switch
    {
        SceneObject thing => thing.Components,
        Transform transform => transform.SceneObject.Components,
        SceneComponent one => [one],
        _ => [],
    };

    [AliveOrNull]
    private SceneComponent? FindComponent(EngineObject bound)
    {
        foreach (var component in Candidates(bound))
        {
            if (!component.IsMissing && (Component.Length == 0 || IsCalled(component.GetType(), Component)) && AuthoredType.Of(component.GetType()).Find(Field) is not null)
            {
                return component;
            }
        }
        return null;
    }

    private static bool IsCalled(Type? type, string name)
    {
        for (; type is not null; type = type.BaseType)
        {
            if (type.Name == name || type.FullName == name)
            {
                return true;
            }
        }
        return false;
    }

    private sealed class Driver(FieldTrack track) : TimelineBehaviour
    {
        private SceneComponent? _component;
        private FieldSetter? _setter;
        private int _bindings = -1;

        protected internal override void OnStarted() => _bindings = -1;

        protected internal override void OnFrame()
        {
            if (_bindings != Player.BindingsVersion)
            {
                _bindings = Player.BindingsVersion;
                FindField();
            }
            if (_setter is null || !Alive(_component) || track.Keys.Count == 0)
            {
                return;
            }
            if (_setter.Number is { } number)
            {
                number(_component, track._values!.At(Time, _setter.IsStepped));
            }
            else if (_setter.Color is { } color && !track._colors!.IsEmpty)
            {
                color(_component, track._colors.At(Time));
            }
            else if (_setter.Vector is { } vector && !track._vectors!.IsEmpty)
            {
                vector(_component, track._vectors.At(Time));
            }
        }

        private void FindField()
        {
            (_component, _setter) = (null, null);
            var bound = Bound;
            if (!Alive(bound))
            {
                return;
            }
            if (track.FindComponent(bound) is { } component)
            {
                (_component, _setter) = (component, FieldSetter.Of(AuthoredType.Of(component.GetType()).Find(track.Field)!));
                return;
            }
            EngineLog.Error($"The timeline's track \"{track.Name}\" finds no field \"{track.Field}\" on {bound}.", Player);
        }
    }
}
