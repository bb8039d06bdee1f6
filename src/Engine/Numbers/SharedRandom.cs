using System;

namespace Engine.Numbers;

/// <summary>
/// The random numbers of the game. The state can be read, seeded and restored, so that a picture or a layout can be
/// repeated, and code can use the generator without changing later results.
/// </summary>
public static class SharedRandom
{
    private static State s_state = Seeded((uint)Environment.TickCount);

    /// <summary>The four words that decide every number to come.</summary>
    public readonly record struct State(uint A, uint B, uint C, uint D);

    public static State Current
    {
        get => s_state;
        set => s_state = value == default ? Seeded(0) : value;
    }

    // The seeds for separate generators.
    private static Random s_seeds = new();

    /// <summary>For decoration such as sparks, which must not change the random numbers of the game.</summary>
    public static Random Looks { get; private set; } = new();

    /// <summary>
    /// Makes a generator for code that needs many numbers and must not change the shared one. With a fixed clock it gives the
    /// same numbers in each game.
    /// </summary>
    public static Random MakeSeparate() => new(s_seeds.Next());

    internal static void Fix()
    {
        Seed(0);
        s_seeds = new Random(0);
        Looks = new Random(0);
    }

    /// <summary>0 to 1, both included.</summary>
    public static float Value => (Next() >> 8) / 16777215f;

    public static void Seed(int seed) => s_state = Seeded((uint)seed);

    /// <summary>Both ends are possible.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>The end excluded; the start when there is nothing between them.</summary>
    public static int Range(int min, int max)
    {
        if (min == max)
        {
            return min;
        }
        if (min > max)
        {
            (min, max) = (max + 1, min + 1);
        }
        return (int)(min + (long)((ulong)Next() * (ulong)((long)max - min) >> 32));
    }

    private static State Seeded(uint seed)
    {
        // Neighbouring seeds must not give neighbouring games.
        uint Word()
        {
            seed += 0x9E3779B9;
            var x = seed;
            x = (x ^ x >> 16) * 0x85EBCA6B;
            x = (x ^ x >> 13) * 0xC2B2AE35;
            return x ^ x >> 16;
        }
        return new State(Word(), Word(), Word(), Word() | 1);
    }

    // xorshift128
    private static uint Next()
    {
        var (a, b, c, d) = s_state;
        var t = a ^ a << 11;
        t = t ^ t >> 8 ^ d ^ d >> 19;
        s_state = new State(b, c, d, t);
        return t;
    }
}
