using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Drawing.Gl;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Play;

/// <summary>However much there is to do in the town, slow machines must be able to draw it.</summary>
[Collection(Collection)]
public sealed class PictureCostTests : TownInside
{
    private const int MostDrawCalls = 150;
    private const int MostTriangles = 1_500_000;

    [Fact]
    public void No_area_takes_too_many_draw_calls_or_triangles()
    {
        Start(hasPicture: true);
        // Smooth edges cost time, but no calls and no triangles.
        Picture.HasSmoothEdges = false;
        var tooMuch = new List<string>();
        foreach (var place in Enum.GetValues<Location>().Where(static place => place is > Location.None and <= Location.TolbosMountain))
        {
            // With a full meter one would only see a gift.
            Locator.Get<CharacterProgressionService>().SetTreatCount(0);
            Assert.True(TravelTo(place), $"Nobody arrives at {place}.");
            Run(1);
            Picture.Capture();
            Assert.True(GlPainter.Triangles > 100_000, $"There is no picture of {place}.");
            if (GlPainter.DrawCalls > MostDrawCalls || GlPainter.Triangles > MostTriangles)
            {
                tooMuch.Add($"{place}: {GlPainter.DrawCalls} draw calls (at most {MostDrawCalls}), {GlPainter.Triangles:N0} triangles (at most {MostTriangles:N0})");
            }
        }
        Assert.True(tooMuch.Count == 0, string.Join("\n", tooMuch) + "\n`tools/content check --models` lists the heaviest models; what shares a material is drawn in one call.");
    }
}
