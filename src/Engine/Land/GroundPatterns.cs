using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The patterns of the ground seen from near. They can be repeated without a visible edge. Each is made at its first use.</summary>
internal static class GroundPatterns
{
    private const int Pixels = 512;

    /// <summary>Metres from one end of a pattern to the other; the shader of the ground knows them too.</summary>
    private const float SlabsSize = 6;
    private const float SpecksSize = 5;
    private const float TonesSize = 40;

    private static readonly Lazy<Texture> s_slabs = new(MakeSlabs);
    private static readonly Lazy<Texture> s_specks = new(MakeSpecks);
    private static readonly Lazy<Texture> s_lawn = new(MakeLawn);
    private static readonly Lazy<Texture> s_tones = new(MakeTones);

    /// <summary>Flat stones: the tone of each, how high it stands out of its joints, and how it falls off towards x and z.</summary>
    public static Texture Slabs => s_slabs.Value;

    /// <summary>Marks that are lighter or darker than the ground: blades of grass, pebbles, grains of sand, and how ragged edges are.</summary>
    public static Texture Specks => s_specks.Value;

    /// <summary>The plants in the lawn, as large as its specks: darker and lighter clover, and the petals and hearts of daisies.</summary>
    public static Texture Lawn => s_lawn.Value;

    /// <summary>Slow changes over several metres: the brightness of the ground, the clover and the daisies.</summary>
    public static Texture Tones => s_tones.Value;

    private static Texture MakeSlabs()
    {
        const int across = 6;
        var random = new Random(5);
        var (middles, tones) = (new Vector2[across * across], new float[across * across]);
        for (var i = 0; i < middles.Length; i++)
        {
            // Rows like those of a wall, but laid by hand.
            var row = i / across;
            middles[i] = new Vector2(i % across + (row % 2 == 0 ? 0.25f : 0.75f) + Spread(random, 0.17f), row + 0.5f + Spread(random, 0.14f)) * (SlabsSize / across);
            tones[i] = random.NextSingle();
        }
        var (heights, toneAt) = (new float[Pixels * Pixels], new float[Pixels * Pixels]);
        var ways = new Vector2[middles.Length];
        for (var i = 0; i < heights.Length; i++)
        {
            var at = new Vector2(i % Pixels + 0.5f, i / Pixels + 0.5f) * (SlabsSize / Pixels);
            var nearest = 0;
            for (var j = 0; j < middles.Length; j++)
            {
                ways[j] = Way(at, middles[j]);
                nearest = ways[j].LengthSquared < ways[nearest].LengthSquared ? j : nearest;
            }
            // The distances to all edges are combined, which makes the corners round. Edges that are far away don't matter.
            var own = ways[nearest];
            var sum = 0f;
            for (var j = 0; j < middles.Length; j++)
            {
                if (j != nearest && ways[j].LengthSquared - own.LengthSquared < 4)
                {
                    sum += MathF.Exp(-14 * (ways[j].LengthSquared - own.LengthSquared) / (2 * (ways[j] - own).Length));
                }
            }
            heights[i] = Maths.SmoothStep(0, 1, (-MathF.Log(sum) / 14 - 0.015f) / 0.075f);
            toneAt[i] = tones[nearest];
        }
        var slabs = New("Slabs");
        for (var i = 0; i < heights.Length; i++)
        {
            int x = i % Pixels, y = i / Pixels;
            float At(int right, int up) => heights[(y + up + Pixels) % Pixels * Pixels + (x + right + Pixels) % Pixels];
            slabs.Pixels[i] = new Color(toneAt[i], heights[i], 0.5f + (At(-2, 0) - At(2, 0)) * 0.5f, 0.5f + (At(0, -2) - At(0, 2)) * 0.5f);
        }
        slabs.MarkChanged();
        return slabs;

        static Vector2 Way(Vector2 from, Vector2 to)
        {
            var way = to - from;
            return new Vector2(way.X - SlabsSize * MathF.Round(way.X / SlabsSize), way.Y - SlabsSize * MathF.Round(way.Y / SlabsSize));
        }
    }

    private static Texture MakeSpecks()
    {
        var random = new Random(9);
        float[] grass = NewLayer(), pebbles = NewLayer(), sand = NewLayer(), ragged = NewLayer();
        for (var i = 0; i < 90; i++)
        {
            // A few blades from one root, drawn as the camera sees them: away from it is up.
            var (root, tone, count) = (Anywhere(), random.NextSingle() < 0.6f ? -0.36f : 0.4f, random.Next(3, 6));
            for (var blade = 0; blade < count; blade++)
            {
                var lean = (blade - (count - 1) * 0.5f) * 0.34f + Spread(random, 0.1f);
                Blade(grass, root + new Vector2(lean * 0.12f, 0), new Vector2(MathF.Sin(lean), MathF.Cos(lean)) * (0.13f + 0.1f * random.NextSingle()), 0.022f, tone);
            }
        }
        for (var i = 0; i < 70; i++)
        {
            var (at, size, turn) = (Anywhere(), 0.02f + 0.055f * MathF.Pow(random.NextSingle(), 2.5f), random.NextSingle() * MathF.PI);
            // The pebble's shade falls to the right, as all shadows do.
            Blot(pebbles, at + new Vector2(0.012f, 0.012f), size * 1.15f, turn, -0.4f);
            Blot(pebbles, at, size, turn, 0.35f);
        }
        for (var i = 0; i < 900; i++)
        {
            Blot(sand, Anywhere(), 0.008f + 0.01f * random.NextSingle(), 0, random.NextSingle() < 0.6f ? -0.3f : 0.4f);
        }
        for (var i = 0; i < 520; i++)
        {
            Blot(ragged, Anywhere(), 0.05f + 0.09f * random.NextSingle(), random.NextSingle() * MathF.PI, random.NextSingle() < 0.5f ? -0.45f : 0.45f);
        }
        var specks = New("Specks");
        for (var i = 0; i < grass.Length; i++)
        {
            // Wind leaves soft ripples in sand.
            var at = new Vector2(i % Pixels, i / Pixels) * (MathF.Tau / Pixels);
            var ripples = MathF.Sin(at.Y * 9 + MathF.Sin(at.X * 2) * 1.6f + MathF.Sin(at.X * 5 + at.Y) * 0.5f) * 0.13f;
            specks.Pixels[i] = new Color(0.5f + grass[i], 0.5f + pebbles[i], 0.5f + sand[i] + ripples, 0.5f + ragged[i]);
        }
        specks.MarkChanged();
        return specks;

        Vector2 Anywhere() => new Vector2(random.NextSingle(), random.NextSingle()) * SpecksSize;
    }

    private static Texture MakeLawn()
    {
        var random = new Random(21);
        float[] clover = NewLayer(), petals = NewLayer(), hearts = NewLayer();
        for (var i = 0; i < 230; i++)
        {
            // Three leaves, each with a light edge.
            var (middle, turn, size) = (Anywhere(), random.NextSingle() * MathF.Tau, 0.045f + 0.03f * random.NextSingle());
            for (var leaf = 0; leaf < 3; leaf++)
            {
                var (sin, cos) = MathF.SinCos(turn + leaf * MathF.Tau / 3);
                var at = middle + new Vector2(sin, cos) * size * 0.95f;
                Blot(clover, at, size, 0, 0.3f);
                Blot(clover, at - new Vector2(0, size * 0.18f), size * 0.8f, 0, -0.34f);
            }
        }
        for (var i = 0; i < 42; i++)
        {
            var (middle, turn, size) = (Anywhere(), random.NextSingle() * MathF.Tau, 0.05f + 0.025f * random.NextSingle());
            for (var petal = 0; petal < 8; petal++)
            {
                var (sin, cos) = MathF.SinCos(turn + petal * MathF.Tau / 8);
                Blot(petals, middle + new Vector2(sin, cos) * size, size * 0.46f, 0, 1);
            }
            Blot(petals, middle, size * 0.7f, 0, 1);
            Blot(hearts, middle, size * 0.5f, 0, 1);
        }
        var lawn = New("Lawn");
        for (var i = 0; i < clover.Length; i++)
        {
            lawn.Pixels[i] = new Color(0.5f + clover[i], petals[i], hearts[i]);
        }
        lawn.MarkChanged();
        return lawn;

        Vector2 Anywhere() => new Vector2(random.NextSingle(), random.NextSingle()) * SpecksSize;
    }

    private static Texture MakeTones()
    {
        const float ofDaisies = 1.25f;
        var random = new Random(33);
        Func<Vector2, float> wide = NewClouds(random, 14), narrow = NewClouds(random, 68), clover = NewClouds(random, 6), daisies = NewClouds(random, 7);
        var tones = New("Tones");
        for (var i = 0; i < tones.Pixels.Length; i++)
        {
            var at = new Vector2(i % Pixels + 0.5f, i / Pixels + 0.5f) / Pixels;
            // Whole squares have daisies or none, so that none is cut in half.
            var square = new Vector2(MathF.Floor(at.X * TonesSize / ofDaisies), MathF.Floor(at.Y * TonesSize / ofDaisies)) * (ofDaisies / TonesSize);
            tones.Pixels[i] = new Color(wide(at) * 0.6f + narrow(at) * 0.4f, Maths.SmoothStep(0, 1, (clover(at) - 0.5f) / 0.08f), daisies(square) > 0.56f ? 1 : 0);
        }
        tones.MarkChanged();
        return tones;
    }

    /// <summary>Soft spots between 0 and 1, so many from one end of a pattern to the other.</summary>
    private static Func<Vector2, float> NewClouds(Random random, int across)
    {
        var spots = new float[across * across];
        for (var i = 0; i < spots.Length; i++)
        {
            spots[i] = random.NextSingle();
        }
        return at =>
        {
            var (x, y) = ((int)(at.X * across), (int)(at.Y * across));
            var (right, up) = (Maths.SmoothStep(0, 1, at.X * across - x), Maths.SmoothStep(0, 1, at.Y * across - y));
            return Maths.Lerp(Maths.Lerp(Spot(x, y), Spot(x + 1, y), right), Maths.Lerp(Spot(x, y + 1), Spot(x + 1, y + 1), right), up);
        };

        float Spot(int x, int y) => spots[y % across * across + x % across];
    }

    private static float[] NewLayer() => new float[Pixels * Pixels];

    private static Texture New(string name) => new(Pixels, Pixels, name) { Wrap = TextureWrap.Repeat };

    private static float Spread(Random random, float most) => (random.NextSingle() * 2 - 1) * most;

    /// <summary>A stroke that gets thinner towards its tip.</summary>
    private static void Blade(float[] layer, Vector2 root, Vector2 way, float width, float tone)
        => Stamp(layer, root, way.Length + width, tone, at =>
        {
            var along = Maths.Clamp01(Vector2.Dot(at, way) / way.LengthSquared);
            return (at - way * along).Length - width * (1 - 0.8f * along);
        });

    private static void Blot(float[] layer, Vector2 middle, float size, float turn, float tone)
    {
        var (sin, cos) = MathF.SinCos(turn);
        Stamp(layer, middle, size, tone, at => new Vector2(at.X * cos + at.Y * sin, (at.Y * cos - at.X * sin) * 1.4f).Length - size);
    }

    /// <summary>Puts a shape on a layer; the shape tells how far away its edge is.</summary>
    private static void Stamp(float[] layer, Vector2 middle, float reach, float tone, Func<Vector2, float> shape)
    {
        const float pixel = SpecksSize / Pixels;
        var cells = (int)(reach / pixel) + 2;
        int x = (int)(middle.X / pixel), y = (int)(middle.Y / pixel);
        for (var up = -cells; up <= cells; up++)
        {
            for (var right = -cells; right <= cells; right++)
            {
                var cover = Maths.Clamp01(0.5f - shape(new Vector2(right, up) * pixel) / pixel);
                ref var at = ref layer[(y + up + Pixels) % Pixels * Pixels + (x + right + Pixels) % Pixels];
                at = Maths.Lerp(at, tone, cover);
            }
        }
    }
}
