using System;
using System.Collections.Generic;
using System.Linq;

namespace Play;

/// <summary>The memory in use after each of several rounds that were all the same. It is that of the whole process: see <see cref="OwnProcess"/>.</summary>
public sealed class KeptMemory
{
    private readonly List<long> _sizes = [];

    public void AddRound() => _sizes.Add(GC.GetTotalMemory(forceFullCollection: true));

    /// <summary>Fails when each round leaves something behind.</summary>
    public void AssertLevelsOff()
    {
        // Now and then a list grows. What each round leaves behind shows in its usual step.
        var steps = _sizes.Skip(1).Zip(_sizes.Skip(2), static (before, after) => after - before).Order().ToArray();
        Assert.True(steps[steps.Length / 2] < _sizes[1] * 0.004, string.Join(", ", _sizes.Select(static size => size / 1_000_000)));
    }
}
