using System.Collections.Generic;

namespace Engine.Drawing.Gl;

/// <summary>Which stretches of a long row are free.</summary>
internal sealed class GlRanges(int length)
{
    // Sorted; neighbouring ranges are always joined.
    private readonly List<(int First, int Count)> _free = [(0, length)];

    public int Length { get; private set; } = length;

    /// <returns>Where the stretch begins, or -1 when none is long enough.</returns>
    public int Take(int count)
    {
        for (var i = 0; i < _free.Count; i++)
        {
            var (first, room) = _free[i];
            if (room > count)
            {
                _free[i] = (first + count, room - count);
                return first;
            }
            if (room == count)
            {
                _free.RemoveAt(i);
                return first;
            }
        }
        return -1;
    }

    public void GiveBack(int first, int count)
    {
        var next = _free.FindIndex(range => range.First > first);
        next = next < 0 ? _free.Count : next;
        if (next < _free.Count && _free[next].First == first + count)
        {
            count += _free[next].Count;
            _free.RemoveAt(next);
        }
        if (next > 0 && _free[next - 1] is var before && before.First + before.Count == first)
        {
            _free[next - 1] = (before.First, before.Count + count);
            return;
        }
        _free.Insert(next, (first, count));
    }

    public void Grow(int to)
    {
        GiveBack(Length, to - Length);
        Length = to;
    }
}
