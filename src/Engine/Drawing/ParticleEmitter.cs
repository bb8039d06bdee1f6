using System;
using System.Collections.Generic;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Where new particles begin.</summary>
public enum EmitterShape
{
    Point,
    Sphere,
    Cone,
    Box,
    Circle,
}

/// <summary>One of many small short-lived things.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public Color Color;
    public float Size;
    public float Angle;
    public float Spin;
    public float Age;
    public float Lifetime;
}

/// <summary>Many small short-lived pictures or shapes: puffs, splashes, confetti.</summary>
public sealed class ParticleEmitter : Renderer
{
    private readonly Mesh _mesh = new() { Name = "Particles", IsInWorldSpace = true };
    private Particle[] _particles = new Particle[16];
    private double _owed;
    private float _time;

    /// <summary>New ones a second.</summary>
    [Authored]
    public float Rate { get; set; } = 10;

    /// <summary>This many at the start of each round.</summary>
    [Authored]
    public int Burst { get; set; }

    /// <summary>How long a round lasts, in seconds.</summary>
    [Authored]
    public float Duration { get; set; } = 1;

    [Authored]
    public bool IsLooping { get; set; } = true;

    [Authored]
    public bool PlaysOnEnable { get; set; } = true;

    [Authored]
    public int MaxCount { get; set; } = 300;

    [Authored]
    public EmitterShape Shape { get; set; } = EmitterShape.Cone;

    /// <summary>The radius, or half the size of a box.</summary>
    [Authored]
    public Vector3 ShapeSize { get; set; } = Vector3.One * 0.2f;

    /// <summary>How far a cone opens, in degrees.</summary>
    [Authored]
    public float ShapeAngle { get; set; } = 25;

    // Each between two numbers.
    [Authored]
    public Vector2 Lifetime { get; set; } = new(0.6f, 1);

    [Authored]
    public Vector2 StartSpeed { get; set; } = new(1, 2);

    [Authored]
    public Vector2 StartSize { get; set; } = new(0.1f, 0.2f);

    /// <summary>Degrees a second.</summary>
    [Authored]
    public Vector2 Spin { get; set; }

    [Authored]
    public Color StartColor { get; set; } = Color.White;

    /// <summary>Others to choose from at random; the start colour tints them.</summary>
    [Authored]
    public List<Color> Palette { get; set; } = [];

    [Authored]
    public Gradient ColorOverLife { get; set; } = new();

    [Authored]
    public Curve SizeOverLife { get; set; } = Curve.Constant(1);

    /// <summary>Metres a second a second, upwards.</summary>
    [Authored]
    public float Lift { get; set; }

    /// <summary>How fast they lose speed.</summary>
    [Authored]
    public float Drag { get; set; }

    [Authored]
    public float SimulationSpeed { get; set; } = 1;

    /// <summary>Stay where they are when the emitter moves on.</summary>
    [Authored]
    public bool IsInWorldSpace { get; set; } = true;

    /// <summary>Destroys its object when the last one has gone.</summary>
    [Authored]
    public bool DestroysWhenDone { get; set; }

    /// <summary>Still sending out new ones.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Sending out new ones, or some still live.</summary>
    public bool IsAlive => IsEmitting || Count > 0;

    public int Count { get; private set; }

    /// <summary>The living ones, to read and to change.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, Count);

    public override Bounds Bounds
    {
        get
        {
            var bounds = new Bounds(Transform.Position, Vector3.One * 0.1f);
            foreach (ref var particle in Particles)
            {
                bounds.Encapsulate(IsInWorldSpace ? particle.Position : Transform.ToWorld(particle.Position));
            }
            bounds.Expand(StartSize.Y * 2);
            return bounds;
        }
    }

    /// <summary>Playing one that plays does not start it again.</summary>
    public void Play(bool withChildren = true)
    {
        if (!IsEmitting)
        {
            IsEmitting = true;
            (_time, _owed) = (0, 0);
            Emit(Burst);
        }
        ForChildren(withChildren, static child => child.Play(false));
    }

    /// <summary>Living ones end in peace, unless they are cleared away.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        IsEmitting = false;
        Count = clear ? 0 : Count;
        ForChildren(withChildren, clear ? static child => child.Stop(false, true) : static child => child.Stop(false));
    }

    public void Emit(int count)
    {
        for (var i = 0; i < count && Count < MaxCount; i++)
        {
            if (Count == _particles.Length)
            {
                Array.Resize(ref _particles, Count * 2);
            }
            _particles[Count++] = MakeOne();
        }
    }

    internal override void Shift(Vector3 by)
    {
        foreach (ref var particle in Particles)
        {
            particle.Position += IsInWorldSpace ? by : Vector3.Zero;
        }
    }

    internal override void Collect(DrawList list)
    {
        if (Count == 0 || SharedMaterials.Count == 0)
        {
            return;
        }
        Build();
        list.Add(this, _mesh, 0, SharedMaterials[0]);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysOnEnable)
        {
            Play(false);
        }
    }

    protected internal override void OnDisabled()
    {
        Stop(false, clear: true);
        base.OnDisabled();
    }

    protected internal override void OnLateFrame()
    {
        if (!IsAlive || GamePause.Holds(SceneObject))
        {
            return;
        }
        var delta = Clock.Delta * SimulationSpeed;
        if (IsEmitting)
        {
            _time += delta;
            _owed += delta * Rate;
            Emit((int)_owed);
            _owed -= (int)_owed;
            if (_time >= Duration)
            {
                _time -= Duration;
                IsEmitting = IsLooping;
                Emit(IsLooping ? Burst : 0);
            }
        }
        Age(delta);
        if (DestroysWhenDone && !IsAlive)
        {
            Destroy(SceneObject);
        }
    }

    private static float Between(Vector2 range) => range.X + (range.Y - range.X) * Random.Shared.NextSingle();

    private void Age(float delta)
    {
        var slower = MathF.Exp(-Drag * delta);
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime)
            {
                _particles[i--] = _particles[--Count];
                continue;
            }
            particle.Velocity = (particle.Velocity + Vector3.Up * (Lift * delta)) * slower;
            particle.Position += particle.Velocity * delta;
            particle.Angle += particle.Spin * delta;
        }
    }

    // Looks only: the numbers that play draws from stay as they are.
    private Particle MakeOne()
    {
        var random = Random.Shared;
        Vector3 Ball()
        {
            Vector3 point;
            do
            {
                point = new Vector3(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
            }
            while (point.LengthSquared > 1);
            return point;
        }
        var any = Ball();
        var (place, way) = Shape switch
        {
            EmitterShape.Sphere => (any, any.Normalized),
            EmitterShape.Box => (new Vector3(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1), Vector3.Up),
            EmitterShape.Circle => (new Vector3(any.X, 0, any.Z), new Vector3(any.X, 0, any.Z).Normalized),
            EmitterShape.Cone => (new Vector3(any.X, 0, any.Z), (Vector3.Up + new Vector3(any.X, 0, any.Z) * MathF.Tan(ShapeAngle * Maths.RadiansPerDegree)).Normalized),
            _ => (Vector3.Zero, any.Normalized),
        };
        place = Vector3.Scale(place, ShapeSize);
        var tint = Palette.Count > 0 ? Palette[random.Next(Palette.Count)] : Color.White;
        return new Particle
        {
            Position = IsInWorldSpace ? Transform.ToWorld(place) : place,
            Velocity = (IsInWorldSpace ? Transform.DirectionToWorld(way) : way) * Between(StartSpeed),
            Color = StartColor * tint,
            Size = Between(StartSize),
            Angle = Spin == Vector2.Zero ? 0 : random.NextSingle() * 360,
            Spin = Between(Spin),
            Lifetime = MathF.Max(0.01f, Between(Lifetime)),
        };
    }

    private void ForChildren(bool withChildren, Action<ParticleEmitter> action)
    {
        if (!withChildren)
        {
            return;
        }
        foreach (var child in GetComponentsInChildren<ParticleEmitter>())
        {
            if (child != this)
            {
                action(child);
            }
        }
    }

    // A small square for each, turned to the camera.
    private void Build()
    {
        if (_mesh.Vertices.Length < Count * 4)
        {
            var room = _particles.Length;
            _mesh.Vertices = new Vector3[room * 4];
            _mesh.Normals = new Vector3[room * 4];
            _mesh.Colors = new Color32[room * 4];
            var coordinates = new Vector4[room * 4];
            var triangles = new int[room * 6];
            for (var i = 0; i < room; i++)
            {
                (coordinates[i * 4], coordinates[i * 4 + 1], coordinates[i * 4 + 2], coordinates[i * 4 + 3]) = (new(0, 0), new(0, 1), new(1, 1), new(1, 0));
                int a = i * 4, at = i * 6;
                (triangles[at], triangles[at + 1], triangles[at + 2]) = (a, a + 1, a + 2);
                (triangles[at + 3], triangles[at + 4], triangles[at + 5]) = (a, a + 2, a + 3);
            }
            _mesh.SetTexCoords(0, coordinates);
            _mesh.Triangles = [triangles];
        }
        Vector3 right = Picture.EyeRotation * Vector3.Right, up = Picture.EyeRotation * Vector3.Up, back = Picture.EyeRotation * Vector3.Back;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * SizeOverLife.Evaluate(life) / 2;
            var (sin, cos) = MathF.SinCos(particle.Angle * Maths.RadiansPerDegree);
            Vector3 x = (right * cos + up * sin) * size, y = (up * cos - right * sin) * size;
            var place = IsInWorldSpace ? particle.Position : Transform.ToWorld(particle.Position);
            (_mesh.Vertices[i * 4], _mesh.Vertices[i * 4 + 1]) = (place - x - y, place - x + y);
            (_mesh.Vertices[i * 4 + 2], _mesh.Vertices[i * 4 + 3]) = (place + x + y, place + x - y);
            Color32 color = particle.Color * ColorOverLife.Evaluate(life);
            for (var corner = 0; corner < 4; corner++)
            {
                _mesh.Colors[i * 4 + corner] = color;
                _mesh.Normals[i * 4 + corner] = back;
            }
        }
        // Those that are gone shrink to nothing.
        Array.Clear(_mesh.Vertices, Count * 4, _mesh.Vertices.Length - Count * 4);
        _mesh.MarkMoved();
    }
}
