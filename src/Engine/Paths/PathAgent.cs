using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

/// <summary>
/// Moves and turns its object over the ground, smoothly round corners and past others. Switched off, it drops its way
/// and leaves the object to code; whether it was stopped it remembers.
/// </summary>
public sealed class PathAgent : SceneComponent
{
    /// <summary>A corner counts as passed from here, so that the turn begins before it.</summary>
    private const float CornerReach = 0.35f;

    /// <summary>Ways so short aren't worth a step.</summary>
    private const float Nowhere = 0.05f;

    /// <summary>In seconds: the agent reacts to others this long before it would meet them, and always within 2 m.</summary>
    private const float SeesAhead = 0.6f;

    // A driver turns the wheel, it doesn't jump: this part of its turning speed in a second, and more gently near the end.
    private const float WheelSpeed = 6;
    private const float Straightens = 7;

    // An agent that hasn't moved this far in metres within this number of seconds goes on with this share of its speed.
    private const float Progress = 0.8f;
    private const float Patience = 1.3f;
    private const float Careful = 0.15f;

    // Seconds without progress after which it goes to each corner itself, and no longer takes one for passed that it is beside.
    private const float Doubt = 0.6f;

    // In metres. From a corner that it circles so closely it goes on, along the edge that hides the next one from all places but the corner itself.
    private const float AtCorner = 0.3f;

    // Seconds after which it stays where it is: nobody waits for ever for one that a gap lets through only on the map.
    private const float GivesUp = 8;

    // In metres: a destination that has moved so far is another one.
    private const float Moved = 1.6f;

    /// <summary>Than it speeds up, when it has to go the other way.</summary>
    private const float BrakesHarder = 1.6f;

    // The radius of its tightest bend in its own radii, and the degrees a second that it turns even so when it hardly rolls.
    private const float TightestBend = 0.75f;
    private const float SlowestTurn = 20;

    // In its own radii: corners that are nearer than this it doesn't aim at.
    private const float LooksPast = 0.6f;

    // In its own radii: where an edge stops it so near to its place, it is there.
    private const float NearEnough = 0.4f;

    // In degrees: below this angle the agent needs no room for a bend, and slides along the things beside it.
    private const float BendsAnyway = 40;

    // How fast it is in the tightest of its bends, as a part of its speed.
    private const float SlowestInBends = 0.35f;

    /// <summary>In metres: the agent can step over an obstacle of this width if it is shut in.</summary>
    private const float Stride = 1;

    private static readonly List<Vector3> s_probed = [];

    private readonly List<Vector3> _corners = [];
    private PathGrid? _grid;
    private int _node = PathGrid.None;

    // The blocks of ground whose changes concern the agent's way, and the last change that it knows of.
    private readonly List<int> _blocks = [];
    private int _knownChange;
    private int _knownGround;
    private int _next;
    private float _height;
    private Vector3 _placed;
    private Vector3 _destination;
    private float _turning;

    // The least that was left of the way, and for how long it has not become less.
    private float _least = float.PositiveInfinity;
    private float _fruitless;

    // The destination for which the fruitless seconds were last counted from zero.
    private Vector3 _judged;

    [Authored]
    public float Speed { get; set; } = 3.5f;

    [Authored]
    public float Acceleration { get; set; } = 20;

    /// <summary>Degrees a second.</summary>
    [Authored]
    public float TurnSpeed { get; set; } = 540;

    [Authored]
    public float StoppingDistance { get; set; }

    /// <summary>Slows down before the end instead of stopping dead.</summary>
    [Authored]
    public bool BrakesAtEnd { get; set; } = true;

    [Authored]
    public float Radius { get; set; } = 0.4f;

    /// <summary>How far above the ground it flies. Changing it lifts the object at once.</summary>
    public float Height
    {
        get => _height;
        set
        {
            var wasPlaced = Place.Equals(_placed);
            Transform.Position += Vector3.Up * (value - _height);
            _height = value;
            _placed = wasPlaced ? Place : _placed;
        }
    }

    /// <summary>Agents with a lower number have the right of way.</summary>
    [Authored]
    public int AvoidancePriority { get; set; } = 50;

    /// <summary>Turns the object where it goes.</summary>
    [Authored]
    public bool TurnsObject { get; set; } = true;

    /// <summary>
    /// The agent moves only forwards: instead of turning on the spot it drives a bend, which is wider at a higher speed, if
    /// there is room.
    /// </summary>
    [Authored]
    public bool DrivesForward { get; set; }

    /// <summary>The agent stands still, but keeps its path.</summary>
    public bool IsStopped { get; set; }

    public Vector3 Velocity
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    }

    public bool IsOnGround => IsActiveAndEnabled && FindPlace();

    // The point of the ground below it.
    private Vector3 Place
    {
        get => Transform.Position - Vector3.Up * Height;
        set => Transform.Position = value + Vector3.Up * Height;
    }

    /// <summary>Rises with each agent that is switched on.</summary>
    internal int Order { get; set; }

    /// <summary>The agent has no destination and stands still.</summary>
    internal bool Stands => !HasPath && Velocity.LengthSquared == 0;

    /// <summary>Its place among those that stand; -1 while it moves.</summary>
    internal int StandingPlace { get; set; } = -1;

    /// <summary>The agent's cell in the grid, in which others search for it.</summary>
    internal (int X, int Z)? Cell { get; set; }

    public bool HasPath => _next < _corners.Count;

    /// <summary>Ways are found at once here, so nobody ever waits for one.</summary>
    public bool IsPathPending => false;

    /// <summary>Whether the way ends at the destination or only as near as one can get.</summary>
    public PathResult PathResult { get; private set; }

    public Vector3 Destination => _destination;

    /// <summary>Where the way ends; its own place without one.</summary>
    public Vector3 End => HasPath ? _corners[^1] : Place;

    /// <summary>The length of the remaining path; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            var distance = 0f;
            var from = Place;
            for (var i = _next; i < _corners.Count; i++)
            {
                distance += Vector3.Distance(from, _corners[i]);
                from = _corners[i];
            }
            return distance;
        }
    }

    /// <summary>False when no way leads anywhere near it.</summary>
    public bool SetDestination(Vector3 destination)
    {
        // A destination that only moves a little, as a pup that is followed does, doesn't start the count anew.
        if (!HasPath || Vector3.Distance(destination, _judged) > Moved)
        {
            (_judged, _least, _fruitless) = (destination, float.PositiveInfinity, 0);
        }
        _destination = destination;
        WakeUp();
        // Looked up anew, as the agent may have stood where only narrower ones can go.
        _node = PathGrid.None;
        if (!IsActiveAndEnabled || !FindPlace())
        {
            ResetPath();
            return false;
        }
        if (_grid!.IsShutIn(_node) && _grid.WayOut(_node, Place, Stride) is var beside and not PathGrid.None)
        {
            _node = beside;
            Place = PathFinder.Inside(_grid, beside, Place);
            _placed = Place;
        }
        PathResult = PathWorld.Find(_grid!, Place, destination, _corners);
        NoteBlocks(_grid!.Changes);
        _next = 1;
        if (HasPath && RemainingDistance <= MathF.Max(StoppingDistance, Nowhere))
        {
            // The agent is there already, or as near as it can get.
            _corners.Clear();
        }
        return PathResult != PathResult.None;
    }

    /// <summary>Calculates how far the agent could get to a destination, and the length of that path. Its current path stays.</summary>
    public PathResult Probe(Vector3 destination, out Vector3 end, out float length)
    {
        (end, length) = (Place, 0);
        var result = Probe(destination, s_probed);
        foreach (var corner in s_probed)
        {
            length += Vector3.Distance(end, corner);
            end = corner;
        }
        return result;
    }

    /// <summary>Fills in the corners of the way it would take.</summary>
    public PathResult Probe(Vector3 destination, List<Vector3> corners)
    {
        corners.Clear();
        return IsActiveAndEnabled && FindPlace() ? PathWorld.Find(_grid!, Place, destination, corners) : PathResult.None;
    }

    /// <summary>Finds a way that it could take if it were somewhere else.</summary>
    public PathResult Probe(Vector3 start, Vector3 destination, List<Vector3> corners)
    {
        corners.Clear();
        return IsActiveAndEnabled && FindPlace() ? PathWorld.Find(_grid!, start, destination, corners) : PathResult.None;
    }

    public void ResetPath()
    {
        _corners.Clear();
        _next = 0;
        PathResult = PathResult.None;
    }

    /// <summary>Puts it somewhere else without a way between; false when there is no ground near.</summary>
    public bool Warp(Vector3 position)
    {
        if (!PathWorld.Nearest(position, 3, out var ground))
        {
            return false;
        }
        ResetPath();
        Velocity = Vector3.Zero;
        Place = ground;
        _node = PathGrid.None;
        return true;
    }

    internal void Move(float delta)
    {
        if (delta <= 0)
        {
            return;
        }
        if (HasPath && FindPlace() && (HasChanged(_grid!) || HasBetterGround()))
        {
            // A way opened or closed near its own, or it is out of where only narrower ones go: this way may be longer than
            // it must be, or blocked.
            SetDestination(_destination);
        }
        if (!FindPlace())
        {
            Velocity = Vector3.Zero;
            return;
        }
        if (Stands)
        {
            return;
        }

        var position = Place;
        var wanted = IsStopped ? Vector3.Zero : Steer(position);
        if (wanted.LengthSquared > 0)
        {
            wanted = Avoid(position, wanted);
        }
        if (DrivesForward)
        {
            Drive(position, wanted, delta);
        }
        else
        {
            Velocity = Vector3.MoveTowards(Velocity, wanted, Acceleration * delta);
        }
        if (Velocity.LengthSquared >= 1e-6f)
        {
            Walk(position, delta);
        }
        if (HasPath && _fruitless > GivesUp)
        {
            ResetPath();
        }
    }

    protected internal override void OnEnabled()
    {
        PathWorld.Agents.Add(this);
        Transform.Moved += OnMoved;
    }

    protected internal override void OnDisabled()
    {
        Transform.Moved -= OnMoved;
        PathWorld.Agents.Remove(this);
        ResetPath();
        Velocity = Vector3.Zero;
        // A pup that waits in another world doesn't keep the ground of its own.
        (_grid, _node) = (null, PathGrid.None);
    }

    private void OnMoved(Transform transform) => WakeUp();

    private void WakeUp()
    {
        if (StandingPlace >= 0)
        {
            PathWorld.Agents.WakeUp(this);
        }
    }

    // A step as its velocity says, as far as the ground goes.
    private void Walk(Vector3 position, float delta)
    {
        var step = Flat(Velocity) * delta;
        var isAside = !_grid!.Walk(_node, position, position + step, out _node, out var end);
        if (isAside)
        {
            // Along an edge it slides instead of sticking.
            var left = position + step - end;
            _grid.Walk(_node, end, end + new Vector3(left.X, 0), out _node, out end);
            _grid.Walk(_node, end, end + new Vector3(0, 0, left.Z), out _node, out end);
        }
        Place = end;
        // Read back from the transform, which may have rounded the last digits.
        _placed = Place;
        Vector3 forward = new(Velocity.X, 0, Velocity.Z);
        if (TurnsObject && !DrivesForward && forward.LengthSquared > 0.01f)
        {
            Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.Look(forward), TurnSpeed * delta);
        }
        Arrive(end);
        if (isAside && DrivesForward && _next == _corners.Count - 1 && Flat(_corners[_next] - end).Length < Radius * NearEnough)
        {
            ResetPath();
        }
        if (isAside && HasPath && !_grid.Walk(_node, end, _corners[_next], out _, out _))
        {
            // The agent was pushed off its way, and something stands between it and the next corner.
            SetDestination(_destination);
        }
    }

    // The velocity that leads along the way.
    private Vector3 Steer(Vector3 position)
    {
        var reach = DrivesForward ? CornerReach + Velocity.Length * 0.25f : CornerReach;
        while (_next < _corners.Count - 1 && Flat(_corners[_next] - position).Length is var left && left < reach
            && (_grid!.Walk(_node, position, _corners[_next + 1], out _, out _) || (left < AtCorner && _fruitless > Patience)))
        {
            _next++;
        }
        while (DrivesForward && _fruitless < Doubt && _next < _corners.Count - 1 && IsPast(position))
        {
            _next++;
        }
        if (!HasPath)
        {
            return Vector3.Zero;
        }
        var speed = Speed;
        if (BrakesAtEnd)
        {
            // Just fast enough to be able to stop in time.
            speed = MathF.Min(speed, MathF.Sqrt(2 * Acceleration * MathF.Max(0, RemainingDistance - StoppingDistance)) + 0.05f);
        }
        var way = Flat(_corners[_next] - position);
        if (DrivesForward && _next < _corners.Count - 1)
        {
            way = LookPast(way);
            // The agent brakes before a corner, not in it.
            var cornering = Speed * SpeedInBend(Vector3.Angle(way, Flat(_corners[_next + 1] - _corners[_next])));
            speed = MathF.Min(speed, MathF.Sqrt(cornering * cornering + 2 * Acceleration * way.Length));
        }
        return way.Normalized * speed;
    }

    // On the line from its corner to the one behind it, which an edge beside that line can hide by a few centimetres.
    private bool IsPast(Vector3 position)
    {
        var line = Flat(_corners[_next + 1] - _corners[_next]);
        var passed = Flat(position - _corners[_next]);
        var along = Vector3.Dot(passed, line.Normalized);
        return along > 0 && along < line.Length && (passed - line.Normalized * along).Length < AtCorner;
    }

    // Round corners that lie close together it would circle from one to the next: it aims beyond them, and slides along the edge.
    private Vector3 LookPast(Vector3 way)
    {
        var ahead = way;
        for (var i = _next; i < _corners.Count - 1 && Radius * LooksPast - ahead.Length is var left and > 0; i++)
        {
            var on = ahead + Vector3.ClampLength(Flat(_corners[i + 1] - _corners[i]), left);
            if (Vector3.Dot(on, way) <= 0)
            {
                break;
            }
            ahead = on;
        }
        return ahead;
    }

    private static float SpeedInBend(float angle) => Maths.Lerp(1, SlowestInBends, angle / 110);

    private void Drive(Vector3 position, Vector3 wanted, float delta)
    {
        var speed = wanted.Length;
        // An agent that is told to stand still isn't going round in circles.
        var isCareful = HasPath && !IsStopped && GoesRoundInCircles(delta);
        var angle = speed > 0 ? Vector3.SignedAngle(Transform.Forward, wanted, Vector3.Up) : 0;
        // In a nook it turns on the spot, where a bend would push it along the edges and off its way.
        var turnsOnTheSpot = speed > 0 && HasPath && !HasRoomToBend(position, angle);
        var turnSpeed = isCareful || turnsOnTheSpot ? TurnSpeed : MathF.Min(TurnSpeed, FastestTurn(position));
        _turning += Math.Clamp(Math.Clamp(angle * Straightens, -turnSpeed, turnSpeed) - _turning, -TurnSpeed * WheelSpeed * delta, TurnSpeed * WheelSpeed * delta);
        if (MathF.Abs(_turning) > 0.01f && (speed > 0 || Velocity.LengthSquared > 0.01f))
        {
            Transform.Rotation = Quaternion.FromEuler(0, _turning * delta, 0) * Transform.Rotation;
        }
        if (speed > 0 && HasPath)
        {
            // Never so fast that the bend would lead round the place instead of to it.
            var off = MathF.Abs(angle);
            var bend = MathF.Sin(MathF.Min(off, 90) * MathF.PI / 180);
            var widest = TurnSpeed * MathF.PI / 180 * Flat(_corners[_next] - position).Length / (2.2f * MathF.Max(bend, 0.01f));
            speed = MathF.Min(speed, MathF.Max(MathF.Min(widest, Speed * SpeedInBend(off)), Speed * 0.1f));
            speed = turnsOnTheSpot ? 0 : isCareful ? MathF.Min(speed, Speed * Careful) : speed;
        }
        // Below 0 while it still rolls the way it came from.
        var forward = Flat(Transform.Forward).Normalized;
        var rolls = Flat(Velocity).Length * (Vector3.Dot(Velocity, forward) < 0 ? -1 : 1);
        Velocity = forward * Maths.MoveTowards(rolls, speed, Acceleration * delta * (rolls < 0 ? BrakesHarder : 1));
    }

    // Whether the tightest bend leads over open ground, and to where the next corner still lies open before it.
    private bool HasRoomToBend(Vector3 position, float angle)
    {
        if (MathF.Abs(angle) < BendsAnyway)
        {
            return true;
        }
        var (sine, cosine) = MathF.SinCos(MathF.Abs(angle) * Maths.RadiansPerDegree);
        var ahead = Flat(Transform.Forward).Normalized * TightestCircle(position);
        var aside = Vector3.Cross(Vector3.Up, ahead) * MathF.Sign(angle);
        var end = position + ahead * sine + aside * (1 - cosine);
        // More than a quarter of the circle first leads further ahead.
        var furthest = cosine > 0 ? end : position + ahead + aside;
        return _grid!.Walk(_node, position, furthest, out var node, out _) && _grid.Walk(node, furthest, end, out node, out _) && _grid.Walk(node, end, _corners[_next], out _, out _);
    }

    // Before a narrow gate its bends may be too wide: then it lines up slowly.
    private bool GoesRoundInCircles(float delta)
    {
        var left = RemainingDistance;
        // Further than before by more than a circle: the way is another.
        (_least, _fruitless) = left < _least - Progress || left > _least + 4 ? (left, 0) : (_least, _fruitless + delta);
        return _fruitless > Patience;
    }

    // The agent drives in a circle from the first moment, with a radius that fits its size and still leads to the destination.
    private float FastestTurn(Vector3 position)
        => SlowestTurn + Flat(Velocity).Length / MathF.Max(TightestCircle(position), 0.05f) / Maths.RadiansPerDegree;

    private float TightestCircle(Vector3 position)
    {
        var circle = Radius * TightestBend;
        return HasPath ? MathF.Min(circle, Flat(_corners[_next] - position).Length / 2.4f) : circle;
    }

    private void Arrive(Vector3 position)
    {
        if (!HasPath)
        {
            return;
        }
        var isLast = _next == _corners.Count - 1;
        var left = RemainingDistance;
        if (left <= MathF.Max(StoppingDistance, Nowhere) || (isLast && left < Speed * 0.1f && Vector3.Dot(_corners[_next] - position, Velocity) <= 0))
        {
            ResetPath();
        }
    }

    // Steps aside from those it would run into, to the side on which it passes them anyway.
    private Vector3 Avoid(Vector3 position, Vector3 wanted)
    {
        var aside = Vector3.Zero;
        var ahead = MathF.Max(2, Speed * SeesAhead);
        foreach (var other in PathWorld.Agents.Near(position, Radius + ahead))
        {
            if (other == this || other.AvoidancePriority > AvoidancePriority)
            {
                continue;
            }
            var way = Flat(other.Transform.Position - position);
            var near = Radius + other.Radius;
            var distance = way.Length;
            if (distance > near + ahead || distance < 1e-4f)
            {
                continue;
            }
            if (distance < near)
            {
                aside -= way / distance * (Speed * (1 - distance / near));
            }
            var closing = wanted - other.Velocity;
            var until = Vector3.Dot(way, closing.Normalized);
            var side = way - closing.Normalized * until;
            if (until <= 0 || side.Length >= near)
            {
                continue;
            }
            var away = side.Length > 0.05f ? -side.Normalized : Vector3.Cross(Vector3.Up, closing).Normalized;
            aside += away * (Speed * 2 * (1 - side.Length / near) * (1 - (distance - near) / ahead));
        }
        return Vector3.ClampLength(wanted + aside, Speed);
    }

    private void NoteBlocks(PathBlocks changes)
    {
        (_knownChange, _knownGround) = (changes.Version, PathWorld.GroundVersion);
        _blocks.Clear();
        for (var i = 1; i < _corners.Count; i++)
        {
            changes.AddAlong(_corners[i - 1], _corners[i], _blocks);
        }
        // The straight line counts as well: a way round an obstacle becomes shorter when that goes.
        changes.AddAlong(Place, _destination, _blocks);
    }

    private bool HasChanged(PathGrid grid)
    {
        var changes = grid.Changes;
        if (_knownGround != PathWorld.GroundVersion)
        {
            return true;
        }
        if (_knownChange == changes.Version)
        {
            return false;
        }
        var hasChanged = changes.HasChanged(_blocks, _knownChange)
            || (PathResult == PathResult.Partial && grid.Nearest(_destination, 5) is var goal and not PathGrid.None && grid.AreConnected(_node, goal));
        _knownChange = changes.Version;
        return hasChanged;
    }

    private bool HasBetterGround()
        => PathWorld.HasSeveralSurfaces && PathWorld.GridAt(Place, 0.01f, out _, Radius) is { } better && better != _grid;

    // Where it stands on the ground; looked up anew when code has moved it.
    private bool FindPlace()
    {
        var position = Place;
        if (_node != PathGrid.None && Alive(_grid) && position.Equals(_placed) && _grid.IsOpen(_node))
        {
            return true;
        }
        _grid = PathWorld.GridAt(position, 1.5f, out _node, Radius);
        if (!Alive(_grid))
        {
            return false;
        }
        var ground = PathFinder.Inside(_grid, _node, position);
        if (Vector3.Distance(ground, position) > 1e-3f)
        {
            Place = ground;
        }
        _placed = Place;
        return true;
    }

    private static Vector3 Flat(Vector3 way) => new(way.X, 0, way.Z);
}
