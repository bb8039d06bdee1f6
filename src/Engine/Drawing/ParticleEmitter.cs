using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The shape in which new particles start.</summary>
public enum EmitterShape
{
    Point,
    Sphere,
    Cone,
    Box,
    Circle,
}

/// <summary>One particle.</summary>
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
    internal static readonly Mesh s_square = MakeSquare();

    private readonly Mesh _mesh = new() { Name = "Particles", IsInWorldSpace = true };
    private Mesh? _builtFrom;
    private Particle[] _particles = new Particle[16];
    private double _owed;
    private float _time;
    private Remoteness _remoteness;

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

    /// <summary>The mesh of each particle: a few triangles, one metre wide, with normals. Null for flat particles that face the camera.</summary>
    [Authored]
    public Mesh? ParticleMesh { get; set; }

    [Authored]
    public EmitterShape Shape { get; set; } = EmitterShape.Cone;

    /// <summary>The radius, or half the size of a box.</summary>
    [Authored]
    public Vector3 ShapeSize { get; set; } = Vector3.One * 0.2f;

    /// <summary>How far a cone opens, in degrees.</summary>
    [Authored]
    public float ShapeAngle { get; set; } = 25;

    // Each particle gets a random value between the two numbers.
    [Authored]
    public Vector2 Lifetime { get; set; } = new(0.6f, 1);

    [Authored]
    public Vector2 StartSpeed { get; set; } = new(1, 2);

    /// <summary>Added to that in the world's own directions: throws water up, so that it falls where it was aimed.</summary>
    public Vector3 Push { get; set; }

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

    /// <summary>Tints them from the slowest to the fastest of <see cref="SpeedRange"/>.</summary>
    [Authored]
    public Gradient ColorBySpeed { get; set; } = new();

    /// <summary>In metres a second.</summary>
    [Authored]
    public Vector2 SpeedRange { get; set; } = new(0, 1);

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

    // Far away it is looked for where it was in its last turn.
    internal override bool TellsWhenItMoves => _remoteness.IsFar;

    /// <summary>Playing one that plays does not start it again.</summary>
    public void Play(bool withChildren = true)
    {
        if (!IsEmitting)
        {
            IsEmitting = true;
            Wake();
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
        if (IsAlive)
        {
            Wake();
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
        IsResting = false;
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

    protected internal override void OnChildrenChanged() => _remoteness.OnChildrenChanged();

    internal override double NextLateTurn => _remoteness.NextTurn;

    protected internal override void OnLateFrame()
    {
        if (!IsAlive)
        {
            // Without particles there is nothing to update or draw.
            IsResting = true;
            RendererSet.Remove(this);
            SetVisible(false);
            return;
        }
        var (delta, wasFar) = (Clock.Delta, _remoteness.IsFar);
        if (GamePause.Holds(SceneObject) || !_remoteness.HasTurn(this, ref delta))
        {
            return;
        }
        if (wasFar || _remoteness.IsFar)
        {
            RendererSet.OnMoved(this);
        }
        delta *= SimulationSpeed;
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

    private void Wake()
    {
        if (IsResting)
        {
            IsResting = false;
            if (IsRunning)
            {
                RendererSet.Add(this);
            }
        }
    }

    private static float Between(Vector2 range) => range.X + (range.Y - range.X) * SharedRandom.Looks.NextSingle();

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

    private Particle MakeOne()
    {
        var random = SharedRandom.Looks;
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
            Velocity = (IsInWorldSpace ? Transform.DirectionToWorld(way) : way) * Between(StartSpeed) + Push,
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

    // A copy of the shape for each, all in one mesh.
    private void Build()
    {
        var shape = IfAlive(ParticleMesh) ?? s_square;
        var size = shape.Vertices.Length;
        if (_builtFrom != shape || _mesh.Vertices.Length < Count * size)
        {
            _builtFrom = shape;
            MakeRoom(shape, _particles.Length);
        }
        var isFlat = shape == s_square;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            var life = particle.Age / particle.Lifetime;
            var scale = particle.Size * SizeOverLife.Evaluate(life);
            // Flat ones face the camera; others tumble, each about an axis of its own.
            var turn = isFlat ? Picture.EyeRotation * Quaternion.AngleAxis(particle.Angle, Vector3.Forward)
                : Quaternion.AngleAxis(particle.Angle, new Vector3(MathF.Sin(particle.Lifetime * 997), MathF.Sin(particle.Lifetime * 613), MathF.Cos(particle.Lifetime * 811)).Normalized);
            Vector3 x = turn * Vector3.Right, y = turn * Vector3.Up, z = turn * Vector3.Forward;
            var place = IsInWorldSpace ? particle.Position : Transform.ToWorld(particle.Position);
            var color = particle.Color * ColorOverLife.Evaluate(life);
            if (ColorBySpeed.Keys.Count > 0)
            {
                color *= ColorBySpeed.Evaluate(Maths.InverseLerp(SpeedRange.X, SpeedRange.Y, particle.Velocity.Length));
            }
            Color32 plain = color;
            for (var corner = 0; corner < size; corner++)
            {
                Vector3 at = shape.Vertices[corner] * scale, normal = shape.Normals[corner];
                _mesh.Vertices[i * size + corner] = place + x * at.X + y * at.Y + z * at.Z;
                _mesh.Normals[i * size + corner] = x * normal.X + y * normal.Y + z * normal.Z;
                _mesh.Colors[i * size + corner] = shape.Colors.Length == 0 ? plain : color * shape.Colors[corner];
            }
        }
        // The triangles of unused particles shrink to a point.
        Array.Clear(_mesh.Vertices, Count * size, _mesh.Vertices.Length - Count * size);
        _mesh.MarkMoved();
    }

    private void MakeRoom(Mesh shape, int room)
    {
        var size = shape.Vertices.Length;
        _mesh.Vertices = new Vector3[room * size];
        _mesh.Normals = new Vector3[room * size];
        _mesh.Colors = new Color32[room * size];
        var coordinates = new Vector4[room * size];
        int[] corners = [.. shape.Triangles.SelectMany(static part => part)];
        var triangles = new int[room * corners.Length];
        for (var i = 0; i < room; i++)
        {
            shape.GetTexCoords(0).CopyTo(coordinates, i * size);
            for (var corner = 0; corner < corners.Length; corner++)
            {
                triangles[i * corners.Length + corner] = i * size + corners[corner];
            }
        }
        _mesh.Triangles = [triangles];
        _mesh.SetTexCoords(0, coordinates);
    }

    private static Mesh MakeSquare()
    {
        var square = new Mesh
        {
            Name = "Particle",
            Vertices = [new(-0.5f, -0.5f), new(-0.5f, 0.5f), new(0.5f, 0.5f), new(0.5f, -0.5f)],
            Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back],
            Triangles = [[0, 1, 2, 0, 2, 3]],
        };
        // The second set gives shaders the position within the particle.
        square.SetTexCoords(0, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        square.SetTexCoords(1, square.GetTexCoords(0));
        return square;
    }
}
