using System;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// See-through things are drawn from far to near, which tears those of one look apart. This brings them together again,
/// wherever nothing that lies between them covers the same spot of the picture, so that nobody can tell.
/// </summary>
internal sealed class LookGatherer
{
    private Area[] _areas = new Area[64];

    // Of each thing the next of its look, or -1.
    private int[] _next = new int[64];
    private Look[] _looks = new Look[64];
    private DrawItem[] _gathered = new DrawItem[64];

    /// <summary>Where something is in the picture, a little too large.</summary>
    private readonly record struct Area(float Left, float Right, float Bottom, float Top)
    {
        private const float Margin = 0.01f;

        public static Area Of(in Bounds bounds, in Projection projection)
        {
            var middle = projection.Apply(new Vector4(bounds.Center, 1));
            var reach = Sizes(projection.X) * bounds.Extents.X + Sizes(projection.Y) * bounds.Extents.Y + Sizes(projection.Z) * bounds.Extents.Z;
            var (near, far) = (middle.W - reach.W, middle.W + reach.W);
            return near < 0.1f ? new Area(float.MinValue, float.MaxValue, float.MinValue, float.MaxValue)
                : new Area(Low(middle.X - reach.X), High(middle.X + reach.X), Low(middle.Y - reach.Y), High(middle.Y + reach.Y));

            float Low(float edge) => edge / (edge > 0 ? far : near) - Margin;
            float High(float edge) => edge / (edge > 0 ? near : far) + Margin;
            static Vector4 Sizes(Vector4 v) => new(MathF.Abs(v.X), MathF.Abs(v.Y), MathF.Abs(v.Z), MathF.Abs(v.W));
        }

        public bool Meets(in Area other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
    }

    private record struct Look(int First, int Last);

    public void Gather(Span<DrawItem> items, in Projection projection)
    {
        if (items.Length > _areas.Length)
        {
            var room = items.Length * 2;
            (_areas, _next, _looks, _gathered) = (new Area[room], new int[room], new Look[room], new DrawItem[room]);
        }
        var (count, firstLook) = (0, 0);
        for (var i = 0; i < items.Length; i++)
        {
            if (i > 0 && items[i].FlatBefore != items[i - 1].FlatBefore)
            {
                firstLook = count;
            }
            (_areas[i], _next[i]) = (Area.Of(items[i].Renderer.Bounds, projection), -1);
            var look = FindLook(items, i, firstLook, count);
            if (look < 0)
            {
                _looks[count++] = new Look(i, i);
            }
            else
            {
                _next[_looks[look].Last] = i;
                _looks[look].Last = i;
            }
        }
        var to = 0;
        for (var look = 0; look < count; look++)
        {
            for (var i = _looks[look].First; i >= 0; i = _next[i])
            {
                _gathered[to++] = items[i];
            }
        }
        _gathered.AsSpan(0, to).CopyTo(items);
        // Cleared, so that no destroyed object stays in memory.
        Array.Clear(_gathered, 0, to);
    }

    // From the nearest on, as far as nothing is in the way.
    private int FindLook(ReadOnlySpan<DrawItem> items, int item, int from, int count)
    {
        for (var look = count - 1; look >= from; look--)
        {
            if (DrawList.IsDrawnWith(items[_looks[look].First], items[item]) || SmallThings.AreLike(items[_looks[look].First], items[item]))
            {
                return look;
            }
            for (var i = _looks[look].First; i >= 0; i = _next[i])
            {
                if (_areas[i].Meets(_areas[item]))
                {
                    return -1;
                }
            }
        }
        return -1;
    }
}
