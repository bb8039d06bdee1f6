using System;
using Engine.Numbers;

namespace Engine.Motion;

/// <summary>Swings something about where it is and leaves it there: a shake or a punch.</summary>
internal sealed class SwingTween : Tween
{
    private readonly Func<Action<Vector3>> _begin;

    // Where each swing turns round; the first and the last are at rest.
    private readonly Vector3[] _turningPoints;
    private Action<Vector3>? _put;

    /// <param name="begin">Stores the current place, and returns an action that sets the distance from it.</param>
    public SwingTween(object target, Func<Action<Vector3>> begin, Vector3[] turningPoints, float seconds)
    {
        (_begin, _turningPoints) = (begin, turningPoints);
        Target = target;
        Length = Math.Max(0, seconds);
    }

    private protected override Ease DefaultEase => Ease.Linear;

    /// <summary>To and fro in ever new directions.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="randomness">How far a swing may miss the way straight back, in degrees.</param>
    public static Vector3[] Shake(Vector3 strength, float seconds, int vibrato, float randomness, bool fades)
    {
        var points = new Vector3[SwingsIn(seconds, vibrato) + 1];
        var way = RandomWay(strength);
        for (var i = 1; i < points.Length - 1; i++)
        {
            points[i] = Vector3.Scale(way, strength) * (fades ? 1 - (float)i / points.Length : 1);
            var miss = Quaternion.AngleAxis((SharedRandom.Looks.NextSingle() * 2 - 1) * randomness, RandomWay(Vector3.One));
            var next = Along(strength, miss * -way);
            way = next.LengthSquared > 0 ? next : -way;
        }
        return points;
    }

    /// <summary>Out along the punch and back like a spring, less each time.</summary>
    /// <param name="elasticity">How far it comes out on the other side: 0 not at all, 1 as far.</param>
    public static Vector3[] Punch(Vector3 punch, float seconds, int vibrato, float elasticity)
    {
        var points = new Vector3[SwingsIn(seconds, vibrato) + 1];
        for (var i = 1; i < points.Length - 1; i++)
        {
            points[i] = punch * ((1 - (i - 1f) / (points.Length - 1)) * ((i & 1) == 1 ? 1 : -elasticity));
        }
        return points;
    }

    private protected override float FindWay()
    {
        _put = _begin();
        return 0;
    }

    private protected override void Show(bool tells)
    {
        var at = EasedRatio * (_turningPoints.Length - 1);
        var from = Math.Clamp((int)at, 0, _turningPoints.Length - 2);
        _put!(Vector3.Lerp(_turningPoints[from], _turningPoints[from + 1], Maths.SmoothStep(0, 1, at - from)));
    }

    private static int SwingsIn(float seconds, int vibrato) => Math.Clamp((int)(vibrato * seconds), 2, 1000);

    private static Vector3 RandomWay(Vector3 strength)
    {
        var random = SharedRandom.Looks;
        Vector3 way;
        do
        {
            way = Along(strength, new Vector3(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1));
        }
        while (way.LengthSquared == 0 && strength.LengthSquared > 0);
        return way;
    }

    // Only where there is any strength: something that shakes sideways alone shakes sideways fully.
    private static Vector3 Along(Vector3 strength, Vector3 way)
        => new Vector3(strength.X == 0 ? 0 : way.X, strength.Y == 0 ? 0 : way.Y, strength.Z == 0 ? 0 : way.Z).Normalized;
}
