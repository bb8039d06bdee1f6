using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>Ground that follows a map of tiles. All of its corners are rounded, as if somebody had gone over it with a thumb.</summary>
public sealed class TilesFeature : LandFeature
{
    // Tiles beyond the map that are asked like the others.
    private const int Border = 2;

    public TileMap? Map;

    public TileKinds? Kinds;

    /// <summary>The place of the map's middle.</summary>
    public Vector2 At;

    /// <summary>Metres from one tile to the next.</summary>
    public float Size = 2;

    /// <summary>Metres from one height of the map to the next.</summary>
    public float Step = 1;

    /// <summary>The kind of ground around the map.</summary>
    public string Outside = "Water_Sea";

    private TileKind[] _kinds = [new()];
    private byte[] _tiles = [0];
    private int[] _heights = [0];
    private int _width = 1;
    private int _depth = 1;
    private bool _hasMeadows;

    public override bool HasMeadows => _hasMeadows;

    public override void Prepare(Landscape land)
    {
        if (!Alive(Map) || !Alive(Kinds))
        {
            EngineLog.Warning($"Tiles on the ground of {land.AssetName} have no map, or no kinds.", land);
            return;
        }
        Map.Prepare();
        var known = new Dictionary<string, byte>();
        var kinds = new List<TileKind>();
        var outside = NumberOf(Outside);
        (_width, _depth) = (Map.Width + 2 * Border, Map.Depth + 2 * Border);
        (_tiles, _heights) = (new byte[_width * _depth], new int[_width * _depth]);
        for (var i = 0; i < _tiles.Length; i++)
        {
            int x = i % _width - Border, y = i / _width - Border;
            var isInside = x >= 0 && y >= 0 && x < Map.Width && y < Map.Depth;
            _tiles[i] = isInside && Map.KindAt(x, y) is { } name ? NumberOf(name) : outside;
            _heights[i] = isInside ? Map.HeightAt(x, y) : 0;
        }
        _kinds = [.. kinds];
        _hasMeadows = kinds.Exists(static kind => kind.IsMeadow);

        byte NumberOf(string name)
        {
            if (!known.TryGetValue(name, out var number))
            {
                var kind = Kinds.Find(name);
                if (kind is null)
                {
                    EngineLog.Warning($"Nobody knows what \"{name}\" is on the map {Map.AssetName}.", land);
                }
                known[name] = number = (byte)kinds.Count;
                kinds.Add(kind ?? new TileKind());
            }
            return number;
        }
    }

    public override float Shape(Vector2 at, float height)
    {
        Span<float> shares = stackalloc float[_kinds.Length];
        var result = Mix(at, shares) * Step;
        for (var i = 0; i < shares.Length; i++)
        {
            result += shares[i] * (_kinds[i].Height + _kinds[i].Waves * height);
        }
        return result;
    }

    public override void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
        Span<float> shares = stackalloc float[_kinds.Length];
        Mix(at, shares);
        for (var i = 0; i < shares.Length; i++)
        {
            var kind = _kinds[i];
            if (shares[i] == 0 || !kind.IsCovered)
            {
                continue;
            }
            var other = 0f;
            for (var j = 0; j < shares.Length; j++)
            {
                other = j == i ? other : MathF.Max(other, shares[j]);
            }
            // The edge lies where two kinds have the same share. A kind with a rim reaches further, and covers the other.
            var distance = kind.Rim > 0 ? (0.5f - shares[i]) * Size - kind.Rim : (other - shares[i]) * 0.5f * Size;
            ground.Cover(kind.Color, kind.Kind, distance + wobble * (kind.Kind == GroundKind.Stones ? 0.25f : 1));
        }
    }

    public override bool MayPaint(Vector2 around, float reach)
        => Any(around, reach + GroundPaint.Reach + Size, static kind => kind.IsCovered);

    public override float Room(Vector2 at)
    {
        var reach = Size * 3;
        var (place, nearest) = (ToMap(at), float.PositiveInfinity);
        var (left, low, right, high) = Around(place, reach);
        for (var y = low; y <= high; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var kind = _kinds[TileAt(x, y)];
                if (kind.IsCovered)
                {
                    var way = Vector2.Max(Vector2.Max(new Vector2(x, y) - place, place - new Vector2(x + 1, y + 1)), Vector2.Zero) * Size;
                    nearest = MathF.Min(nearest, way.Length - kind.Rim);
                }
            }
        }
        return nearest;
    }

    public override Color GrassAt(Vector2 at, Color grass, float patches, float wobble)
    {
        Span<float> shares = stackalloc float[_kinds.Length];
        Mix(at + new Vector2(wobble - 0.5f, wobble - 0.5f) * Size, shares);
        var (result, sum) = (grass, 0f);
        for (var i = 0; i < shares.Length; i++)
        {
            // Covered ground gets the grass of its neighbours at its border.
            if (shares[i] > 0 && !_kinds[i].IsCovered)
            {
                sum += shares[i];
                var own = _kinds[i].IsMeadow ? Color.Lerp(_kinds[i].Grass, _kinds[i].OtherGrass, patches) : grass;
                result = Color.Lerp(result, own, shares[i] / sum);
            }
        }
        return result;
    }

    public override string? MeadowAt(Vector2 at)
    {
        var place = ToMap(at);
        var kind = _kinds[TileAt((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y))];
        return kind.IsMeadow ? kind.Name : null;
    }

    /// <summary>How much of each kind lies round a place: a soft brush over nine tiles. It answers how high they are.</summary>
    private float Mix(Vector2 at, Span<float> shares)
    {
        shares.Clear();
        var place = ToMap(at);
        int column = (int)MathF.Floor(place.X), row = (int)MathF.Floor(place.Y);
        var height = 0f;
        for (var y = row - 1; y <= row + 1; y++)
        {
            var share = Weight(place.Y - (y + 0.5f));
            for (var x = column - 1; x <= column + 1; x++)
            {
                var (tile, weight) = (IndexOf(x, y), share * Weight(place.X - (x + 0.5f)));
                shares[_tiles[tile]] += weight;
                height += _heights[tile] * weight;
            }
        }
        return height;
    }

    private bool Any(Vector2 around, float reach, Predicate<TileKind> isWanted)
    {
        var (left, low, right, high) = Around(ToMap(around), reach);
        for (var y = low; y <= high; y++)
        {
            for (var x = left; x <= right; x++)
            {
                if (isWanted(_kinds[TileAt(x, y)]))
                {
                    return true;
                }
            }
        }
        return false;
    }

    private (int Left, int Low, int Right, int High) Around(Vector2 place, float reach)
    {
        var tiles = reach / Size;
        return ((int)MathF.Floor(place.X - tiles), (int)MathF.Floor(place.Y - tiles), (int)MathF.Floor(place.X + tiles), (int)MathF.Floor(place.Y + tiles));
    }

    private Vector2 ToMap(Vector2 at) => (at - At) / Size + new Vector2(_width, _depth) * 0.5f;

    private int TileAt(int x, int y) => _tiles[IndexOf(x, y)];

    // Beyond the border all goes on like the border.
    private int IndexOf(int x, int y) => Math.Clamp(y, 0, _depth - 1) * _width + Math.Clamp(x, 0, _width - 1);

    private static float Weight(float distance)
    {
        distance = MathF.Abs(distance);
        return distance < 0.5f ? 0.75f - distance * distance : distance < 1.5f ? 0.5f * (1.5f - distance) * (1.5f - distance) : 0;
    }
}
