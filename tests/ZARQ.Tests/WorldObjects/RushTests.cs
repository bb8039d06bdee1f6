using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Shots;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What is felt of a ride.</summary>
public sealed class RushTests : MeadowTest
{
    [Fact]
    public void Who_is_carried_leans_into_the_bend_and_comes_down_heavily_once()
    {
        Begin();
        Run(30);
        var (rush, shakes) = (new Rush(), new List<ImpulseDefinition>());
        Fly(new Vector3(0.2f, -0.2f, 0), 20);
        Assert.Equal(0, rush.Lean);
        Current.Carried.Take(this, null);
        Fly(new Vector3(0.2f, -0.2f, 0), 20);
        Assert.NotEqual(0, rush.Lean);
        Assert.Empty(shakes);
        Fly(Vector3.Zero, 20);
        Assert.Single(shakes);
        // It was only put elsewhere.
        Fly(new Vector3(0, -60, 0), 1);
        Fly(Vector3.Zero, 2);
        Assert.Single(shakes);

        void Fly(Vector3 step, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Current.Transform.Position += step;
                rush.Update(Current, Current.Transform, 1 / 60f, shakes.Add);
            }
        }
    }
}
