/*
 * Measures what extra balls and targets add to the town's frames and to its picture. Start writes
 * a content folder with a template for a small pitch, and PlayOneMinute starts a game on it, which
 * places the objects only if AreThere is set. TellCosts then lets the game run, while Look both
 * times the frames and keeps the balls and targets busy. The time of the picture is taken apart
 * from that, after the minute is over.
 */
using System;
using System.IO;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Engine.Numbers;
using Engine.Objects;
using Play;
using Roded.Saving;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace Benchmarks;

/// <summary>
/// A minute of the town in which twenty more balls are kicked all the time, and fifty more targets are hit as soon as they stand.
/// No frame may take more than 16 ms on a slow machine. What the game works for it is told at the end, and apart from that what
/// its picture costs, as here processors paint it: that counts only against the town without them.
/// </summary>
[AsInPlay(launches: 1)]
public class BallsBenchmark
{
    private string _content = null!;

    [Params(false, true)]
    public bool AreThere { get; set; }

    [IterationSetup]
    public void Start()
    {
        // Content is a folder inside the temporary one; End deletes its parent, so that both go.
        _content = Path.Combine(Directory.CreateTempSubdirectory("benchmark-").FullName, "Content");
        ProjectContent.CopyTo(_content);
        // Lies at the root of the content, where Place finds it as "Pitch". The ball gets its
        // field and its goal by the names of its siblings, so these must stay the same in both
        // places.
        File.WriteAllText(Path.Combine(_content, "Pitch.template.json"), """
            {
              "children": [
                { "name": "Field", "components": [{ "type": "BoxCollider", "Center": [0, 2, 0], "Size": [12, 8, 12], "IsTrigger": true }] }, { "name": "Goal", "at": [0, 0, 5] },
                { "name": "Ball", "use": "Activities/KickBall", "at": [0, 0.7, 0], "set": { "#ball.FieldLimitsColliderParent": "Field", "#kick.Aim": "Goal" } }
              ]
            }
            """);
    }

    [Benchmark]
    public void PlayOneMinute()
    {
        using var pitch = new Pitch(_content, AreThere);
        Console.WriteLine($"// {pitch.TellCosts()}");
    }

    [IterationCleanup]
    public void End() => Directory.Delete(Path.GetDirectoryName(_content)!, recursive: true);

    private sealed class Pitch : TownInside
    {
        private const int Balls = 20, Targets = 50, Pictures = 12;

        /// <summary>
        /// Stays empty without the extra objects and until the constructor is done, which Look
        /// takes as the sign to measure only.
        /// </summary>
        private readonly BallBehavior[] _balls = [];
        private readonly WorldObject[] _targets = [];
        private TimeSpan _before, _longest;
        private int _frame;

        public Pitch(string content, bool areThere)
        {
            Start(content: content, hasPicture: true);
            SaveManager.Instance.Save(BenchmarkService.SAVE_MANAGER_LOW_END_KEY, true);
            BenchmarkService.InitializeTier();
            Picture.HasSmoothEdges = false;
            Picture.MainCamera!.SceneObject.AddComponent<CameraDownScaler>();
            if (!areThere)
            {
                return;
            }
            var pup = Pup.Transform.Position;
            // Five columns and four rows, 3 apart, around the pup: number 7 stands at x = 2 * 3 -
            // 6 = 0, z = 1 * 3 - 6 = -3. ToArray places them now; left lazy, they would come only
            // after the frame below.
            var pitches = Enumerable.Range(0, Balls).Select(i => Place("Pitch", pup + new Vector3(i % 5 * 3 - 6, 0, i / 5 * 3 - 6))).ToArray();
            // Ten to a row, 1.2 apart, in five rows from z = 3 on. The division is one of
            // integers: number 23 stands at x = -2.4, z = 5.4.
            _targets = [.. Enumerable.Range(0, Targets).Select(i => Place("Jobs/Cans/Can", pup + new Vector3(i % 10 * 1.2f - 6, 0, i / 10 * 1.2f + 3)).GetComponent<WorldObject>()!)];
            App.RunFrame(Frame);
            _balls = [.. pitches.Select(static pitch => pitch.Transform.Find("Ball")!.GetComponent<WorldObject>()!.Context.GetBehaviour<BallBehavior>()!)];
        }

        public string TellCosts()
        {
            // What is met for the first time is loaded meanwhile.
            Run(10);
            (_longest, _before) = (default, ThreadTime.Worked);
            // The same moment as the one Look measures from, so that the sum and the longest frame
            // cover the same minute.
            var start = _before;
            Run(60);
            // Divided by 3600 below, for 60 seconds of 60 frames: 7200 ms in all would be 2.00 ms
            // a frame.
            var whole = ThreadTime.Worked - start;
            // This picture is not timed. Of the twelve after it, sorted by time, the seventh is
            // told, so that a few slow ones do not matter.
            Picture.Capture();
            var pictures = Enumerable.Range(0, Pictures).Select(static _ => Paint()).Order().ElementAt(Pictures / 2);
            return $"{_balls.Length} balls, {_targets.Length} targets: a frame {whole.TotalMilliseconds / 3600:0.00} ms, the longest {_longest.TotalMilliseconds:0.0} ms; "
                + $"its picture {GlPainter.DrawCalls} draw calls, {GlPainter.Triangles:N0} triangles, {pictures.TotalMilliseconds:0} ms of all processors";
        }

        protected override void Look()
        {
            var now = ThreadTime.Worked;
            // Time worked since the last call, which includes the kick and the hit made at the end
            // of that call.
            _longest = now - _before > _longest ? now - _before : _longest;
            _before = now;
            if (_balls.Length == 0)
            {
                return;
            }
            _frame++;
            var ball = _balls[_frame % Balls];
            // One round of twenty frames in three has kicks, and a ball is left alone unless it
            // waits for one. In frame 65 the round is 3 and the ball is number 5; 65 * 47 degrees
            // come to 175 after whole turns, and the kick is low, as 65 is odd.
            if (_frame / Balls % 3 == 0 && ball.WaitsForFinger)
            {
                ball.Kick(ball.Place + Quaternion.FromEuler(0, _frame * 47, 0) * new Vector3(0, 0, 5), isHigh: _frame % 2 == 0);
            }
            // A target's turn comes every 50 frames; it is passed over while its current state has
            // no such behaviour.
            _targets[_frame % Targets].Context.GetCurrentStateBehaviour<ShootableBehavior>()?.OnHitByObject();
        }

        private static TimeSpan Paint()
        {
            var before = ThreadTime.WorkedByAll;
            Picture.Capture();
            return ThreadTime.WorkedByAll - before;
        }

        private static SceneObject Place(string template, Vector3 at)
        {
            var placed = Life.Instantiate(Resources.Load<SceneObject>(template)!, null);
            placed.Transform.Position = at;
            return placed;
        }
    }
}
