using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Land;
using Engine.Numbers;
using Engine.Physics;
using SkiaSharp;

namespace ContentTool;

/// <summary>Draws an area from above, with what stands there and where there is room for something new.</summary>
internal sealed class MapCommand : Command
{
    private const float PixelsPerMetre = 16;
    private const float Raster = 0.5f;
    private const int Edge = 2;
    private const int LinesEvery = 10;

    // In metres round the middle: smaller free places aren't marked.
    private const float LeastRoom = 2;
    private const int MostPlaces = 12;

    public override string Name => "map";

    public override string Summary => "draws AREA from above into artifacts/Maps, with what stands there, and lists where there is room: map HolvosFarm";

    public override int Run(string content, string[] words, TextWriter output)
    {
        if (words is not [var area])
        {
            return ShowUse(output);
        }
        // Without models nothing takes any ground, and all of it would look free.
        if (!WorldMaker.HasMade(content))
        {
            output.WriteLine(CheckCommand.NotBuilt);
            return 1;
        }
        var code = 0;
        QuietEngine.Run(content, () => code = Draw(content, area, output));
        return code;
    }

    private static int Draw(string content, string area, TextWriter output)
    {
        var outlines = new AreaOutlines();
        if (AssetKeys.PathOf(area) is not { } scene || outlines.Of(scene) is not { } outline)
        {
            output.WriteLine($"There is no area \"{area}\"{Spelling.Suggest(area, outlines.Names)}");
            return 1;
        }
        var (land, roads) = Clashes.FindLand(scene);
        // Tall flowers would hide what stands right behind them, so their beds count as taken.
        var beds = Alive(land) ? land.Features.OfType<MeadowFeature>().Where(static bed => bed.Width > 0).ToArray() : [];
        var plan = TreeReader.ReadScene(ContentFiles.Open(scene, SceneFileReader.Ending)!);
        var builder = new TreeBuilder(plan);
        builder.Finish();
        var feet = Footprint.FindAll(plan, builder.Roots);
        var bounds = outline.Bounds;
        var (min, max) = (new Vector2(MathF.Floor(bounds.Min.X) - Edge, MathF.Floor(bounds.Min.Y) - Edge), new Vector2(MathF.Ceiling(bounds.Max.X) + Edge, MathF.Ceiling(bounds.Max.Y) + Edge));
        var places = new List<(Vector2 At, float Room)>();
        for (var x = min.X; x < max.X; x += Raster)
        {
            for (var z = min.Y; z < max.Y; z += Raster)
            {
                var at = new Vector2(x, z);
                // Free places lie inside the area, and on dry ground.
                var room = MathF.Min(MathF.Min(at.X - bounds.Min.X, bounds.Max.X - at.X), MathF.Min(at.Y - bounds.Min.Y, bounds.Max.Y - at.Y));
                if (!outline.Contains(at) || (Alive(land) && land.HeightAt(at) <= land.WaterLevel))
                {
                    continue;
                }
                roads.ForEach(road => room = MathF.Min(room, road.Room(at)));
                Array.ForEach(beds, bed => room = MathF.Min(room, bed.DistanceTo(at, room)));
                feet.ForEach(foot => room = MathF.Min(room, foot.DistanceTo(at, room)));
                if (room >= LeastRoom)
                {
                    places.Add((at, room));
                }
            }
        }
        var file = Path.GetFullPath(Path.Combine(content, "..", "artifacts", "Maps", area + ".png"));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Paint(file, min, max, land, outline, feet, places);
        output.WriteLine(Path.GetRelativePath(Directory.GetCurrentDirectory(), file));
        var chosen = new List<(Vector2 At, float Room)>();
        foreach (var place in places.OrderByDescending(static place => place.Room))
        {
            if (chosen.Count < MostPlaces && chosen.TrueForAll(other => Vector2.Distance(other.At, place.At) > other.Room + LeastRoom))
            {
                chosen.Add(place);
                output.WriteLine(FormattableString.Invariant($"  ({place.At.X:0.#}, {place.At.Y:0.#}) has {place.Room:0.#} m on all sides"));
            }
        }
        foreach (var (thing, around) in Clashes.FindInside(plan, builder.Roots).Distinct())
        {
            output.WriteLine($"  {thing} stands inside {around}");
        }
        return 0;
    }

    private static void Paint(string file, Vector2 min, Vector2 max, Landscape? land, PolygonCollider outline, List<Footprint> feet, List<(Vector2 At, float Room)> places)
    {
        var size = (max - min) * PixelsPerMetre;
        using var bitmap = new SKBitmap((int)size.X, (int)size.Y);
        using var canvas = new SKCanvas(bitmap);
        using var letters = new SKFont(SKTypeface.Default, 13);
        using var paint = new SKPaint { IsAntialias = true };
        // North is up.
        SKPoint To(Vector2 at) => new((at.X - min.X) * PixelsPerMetre, (max.Y - at.Y) * PixelsPerMetre);
        SKColor ColorAt(Vector2 at)
        {
            if (!Alive(land) || land.HeightAt(at) <= land.WaterLevel)
            {
                return new SKColor(120, 180, 220);
            }
            var ground = land.PaintAt(at, land.FindPainters(at, 1));
            Color32 color = Color.Lerp(land.GrassAt(at), ground.Color, ground.Covered > 0.5f ? 1 : 0);
            return new SKColor(color.R, color.G, color.B);
        }
        void Fill(Vector2 at, SKColor color)
        {
            paint.Color = color;
            canvas.DrawRect(To(at).X - Raster * PixelsPerMetre / 2, To(at).Y - Raster * PixelsPerMetre / 2, Raster * PixelsPerMetre, Raster * PixelsPerMetre, paint);
        }
        for (var x = min.X; x <= max.X; x += Raster)
        {
            for (var z = min.Y; z <= max.Y; z += Raster)
            {
                Fill(new Vector2(x, z), outline.Contains(new Vector2(x, z)) ? ColorAt(new Vector2(x, z)) : SKColors.Gray);
            }
        }
        // The more room a place has, the brighter it is painted.
        places.ForEach(place => Fill(place.At, new SKColor(255, 255, 255, (byte)MathF.Min(60 + place.Room * 25, 200))));
        foreach (var foot in feet.OrderByDescending(static foot => foot.IsBare))
        {
            using var corners = new SKPathBuilder();
            corners.MoveTo(To(foot.Corners[0]));
            Array.ForEach(foot.Corners[1..], corner => corners.LineTo(To(corner)));
            using var shape = corners.Detach();
            paint.Color = foot.IsBare ? new SKColor(90, 90, 90, 60) : foot.Name is null ? new SKColor(90, 90, 90, 170) : new SKColor(220, 70, 60, 190);
            canvas.DrawPath(shape, paint);
        }
        for (var x = MathF.Ceiling(min.X / LinesEvery) * LinesEvery; x <= max.X; x += LinesEvery)
        {
            Line(new Vector2(x, min.Y), new Vector2(x, max.Y), $"x {x}", new Vector2(x, max.Y) - new Vector2(-0.2f, 1));
        }
        for (var z = MathF.Ceiling(min.Y / LinesEvery) * LinesEvery; z <= max.Y; z += LinesEvery)
        {
            Line(new Vector2(min.X, z), new Vector2(max.X, z), $"z {z}", new Vector2(min.X + 0.2f, z + 0.2f));
        }
        foreach (var thing in feet.Where(static foot => foot.Name is not null).GroupBy(static foot => foot.Name))
        {
            Write(thing.Key!, thing.SelectMany(static foot => foot.Corners).Aggregate(Vector2.Zero, static (sum, corner) => sum + corner) / thing.Sum(static foot => foot.Corners.Length), SKTextAlign.Center);
        }
        using var output = File.Create(file);
        bitmap.Encode(output, SKEncodedImageFormat.Png, 100);

        void Line(Vector2 from, Vector2 to, string name, Vector2 at)
        {
            paint.Color = new SKColor(0, 0, 0, 60);
            canvas.DrawLine(To(from), To(to), paint);
            Write(name, at, SKTextAlign.Left);
        }

        void Write(string text, Vector2 at, SKTextAlign align)
        {
            (paint.Color, paint.Style, paint.StrokeWidth) = (SKColors.White, SKPaintStyle.Stroke, 3);
            canvas.DrawText(text, To(at), align, letters, paint);
            (paint.Color, paint.Style, paint.StrokeWidth) = (SKColors.Black, SKPaintStyle.Fill, 1);
            canvas.DrawText(text, To(at), align, letters, paint);
        }
    }
}
