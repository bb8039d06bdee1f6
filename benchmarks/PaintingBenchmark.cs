/*
 * Plays through painting in the running town and prints how long its frames took. A Painter is
 * made for each iteration: it starts the game, travels to the café and has the wall pictures made
 * anew, then Paint draws on two canvases and leafs through the pictures to colour. Look adds a
 * time to the list for each frame, and Tell prints the list and empties it. Times are processor
 * time of the calling thread, so waiting doesn't count; Mark sets where the next measurement
 * begins.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Play;
using Roded.UI.Components;
using ZARQ.UI;
using ZARQ.Worlds;
using ZARQ.WorldObjects;

namespace Benchmarks;

/// <summary>
/// What a child sees who paints. A finger that leaves 200 prints a second on the cloth or the pizza has them in the same frame, and no
/// frame stands still while a picture to colour comes: 16 ms at most, by the time that the game itself has worked.
/// </summary>
[AsInPlay(launches: 3)]
public class PaintingBenchmark
{
    private Painter _painter = null!;

    [IterationSetup]
    public void Start() => _painter = new Painter();

    [Benchmark]
    public void Paint()
    {
        _painter.Draw("GiantCloth", 3);
        _painter.Draw("Top", 0.9f);
        _painter.OpenPictures();
    }

    [IterationCleanup]
    public void End() => _painter.Dispose();

    private sealed class Painter : TownInside
    {
        private const int PrintsInASecond = 200;

        private static readonly TimeSpan s_frame = TimeSpan.FromMilliseconds(16);

        private readonly Loudspeakers _loudspeakers;
        private readonly List<double> _frames = [];
        private TimeSpan _worked;
        private long _last;

        public Painter()
        {
            Start(hasFixedClock: false);
            // With the mixing on a thread of its own, its work stays out of the times read on this
            // one.
            _loudspeakers = new Loudspeakers();
            CodeWarmUp.Run(CodeWarmUp.Game);
            TravelTo(Location.MrQuillansCafe);
            Loading.IsExact = false;
            // They have their pictures since the journey, in which no frame counts.
            Run(5);
            // Drops the frames of the journey and of the rest after it, so the first report covers
            // only the new wall pictures.
            _frames.Clear();
            var room = FindAll<PaintingActivityController>().Single();
            Array.ForEach(FindAll<PaintingOverworldController>(), wall => room.GenerateOverworldRender(wall.PaintingData));
            Mark();
            Run(1);
            Tell("the walls get their pictures anew");
        }

        public void Draw(string name, float reach)
        {
            var canvas = FindAll<BaseDrawController>().First(canvas => canvas.SceneObject.Name == name);
            // Nobody searches the town in play.
            Mark();
            canvas.SetActive(true, createOrDeleteDrawTexture: true);
            if (canvas is WorldDrawController cloth)
            {
                cloth.SetBrush(null, isEraser: false, 1, new Gradient(), new Gradient());
            }
            Run(1);
            Tell($"{name}, at rest");
            var (prints, drawn) = (0, 0.0);
            for (var frame = 1; frame <= 180; frame++)
            {
                var start = ThreadTime.Worked;
                // Integer arithmetic spreads 200 prints over 60 frames: the total due is 3 after
                // frame 1, 6 after frame 2 and 10 after frame 3. After 180 frames it is 600.
                for (; prints < frame * PrintsInASecond / 60; prints++)
                {
                    var (sin, cos) = MathF.SinCos(prints * 0.05f);
                    // Each ray starts 3 above the canvas and points straight down. The points go
                    // round in a circle while their distance from the middle runs from 0.3 to
                    // about 0.99 of the reach, and starts over every 97 prints.
                    canvas.DrawOnRayHit(new Ray(canvas.Transform.Position + new Vector3(cos, 0, sin) * (reach * (0.3f + prints % 97 / 140f)) + Vector3.Up * 3, Vector3.Down));
                }
                // Counts the drawing alone. The same work is also part of the frame time, as the
                // last Mark came before it.
                drawn += (ThreadTime.Worked - start).TotalMilliseconds;
                Run(Frame);
            }
            Console.WriteLine($"// {name}: {drawn / prints:0.000} ms for a print{(canvas.IsEmpty ? ", but nothing was drawn" : "")}");
            Tell($"{name}, with {PrintsInASecond} prints a second");
        }

        public void OpenPictures()
        {
            var (room, wall) = (FindAll<PaintingActivityController>().Single(), FindAll<PaintingOverworldController>()[0]);
            Mark();
            room.StartActivity(wall);
            // Opening takes as many frames as it needs, and each of them goes into the report.
            while (!room.GameCamera.ComponentEnabled)
            {
                Run(Frame);
            }
            Run(1);
            Tell($"{wall.PaintingData.ActivePaintingReference.Key} is opened");
            for (var i = 0; i < 3; i++)
            {
                var next = FindAll<LeftRightUIHandler>().Single().GetComponentsInChildren<UIButton>()[0];
                Mark();
                next.OnButtonFire();
                Run(2);
                Tell("the next picture slides in");
            }
        }

        public override void Dispose()
        {
            // Goes first, because it waits for the mixing thread to end before the base class
            // disposes of the rest.
            _loudspeakers.Dispose();
            base.Dispose();
        }

        protected override void Look()
        {
            _frames.Add((ThreadTime.Worked - _worked).TotalMilliseconds);
            // Clock time this once, not processor time: it decides how long to sleep to fill up
            // the 16 ms.
            var took = Stopwatch.GetElapsedTime(_last);
            // Those who read the files need their time beside the frames, as in play.
            if (took < s_frame)
            {
                Thread.Sleep(s_frame - took);
            }
            Mark();
        }

        /// <summary>
        /// Call it after any set-up work that should not count towards the next frame.
        /// </summary>
        private void Mark() => (_last, _worked) = (Stopwatch.GetTimestamp(), ThreadTime.Worked);

        private void Tell(string what)
        {
            // Average throws on an empty list, so at least one frame must have run since the last
            // report.
            Console.WriteLine($"// {what}: {_frames.Average():0.0} ms a frame, the longest of {_frames.Count} {string.Join(", ", _frames.OrderDescending().Take(3).Select(static frame => $"{frame:0.0}"))} ms");
            _frames.Clear();
            Mark();
        }
    }
}
