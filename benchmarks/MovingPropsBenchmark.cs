/*
 * Times a frame of the town with no extra props, with 500 near the pup, or with 500 far from it.
 * The setup copies the project's content, adds one template for each kind of movement, starts the
 * town from that copy and spreads the props out in a grid. It then runs two seconds of frames
 * through the same method that is measured.
 */
using System.IO;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Play;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>
/// A frame of the town with 500 more things that always move: they swing, hover, turn, sway and go round on paths. In sight of
/// the pup they may cost 1 ms, and out of its sight nothing.
/// </summary>
[ShortRunJob]
[MemoryDiagnoser]
public class MovingPropsBenchmark : EngineBenchmark
{
    /// <summary>
    /// Each entry is pasted into the "do" list of a template. Part, Above and Way are the names of
    /// children in that template, so they must be renamed in both places.
    /// </summary>
    private static readonly string[] s_moves =
    [
        """{ "type": "HoverBehaviour", "hoverAnchor": "Part", "floatingPositionAnchor": "Above" }""",
        """{ "type": "WorldObjectRotationBehaviour", "ObjectToRotate": "Part", "RotationSpeed": [0, 30, 0] }""",
        """{ "type": "WorldObjectBezierBehaviour", "IsLooping": true, "BezierSpeed": 0.2, "BezierInitialSpeed": 0.2, "BezierPath": "Way", "CustomTransformToMove": "Part" }""",
        """{ "type": "WorldObjectTimelineBehaviour", "EndStateOnTimelineDone": false, "Timeline": { "Wrap": "Loop", "RestsUnseen": true, "Asset": { "Duration": 2, "Part": { "turn": [[0, -20, 0, 0], [1, 20, 0, 0], [2, -20, 0, 0]], "move": [[0, 0], [1, 0, 0.4, 0], [2, 0]] } } } }""",
    ];

    public enum Place
    {
        None,
        InSight,
        OutOfSight,
    }

    [Params(Place.None, Place.InSight, Place.OutOfSight)]
    public Place Props { get; set; }

    [GlobalSetup]
    public void Start()
    {
        // The templates go into a copy, which leaves the project's own content unchanged.
        var content = Path.Combine(Folder, "Content");
        ProjectContent.CopyTo(content);
        for (var i = 0; i < s_moves.Length; i++)
        {
            // In this raw string only doubled braces insert a value; single ones are JSON. The
            // files are written before StartTown, which gets this folder as its content.
            File.WriteAllText(Path.Combine(content, $"Prop{i}.template.json"), $$"""
                {
                  "components": [{ "type": "WorldObjectCullingGroup", "m_BoundingSphereLocations": ["."], "m_BoundingSpheresRadius": 0.5, "m_IsStatic": false }],
                  "states": [{ "name": "Moves", "do": [{{s_moves[i]}}] }],
                  "children": [
                    { "name": "Part", "children": [{ "use": "Models/Town/Barrels" }] }, { "name": "Above", "at": [0, 1, 0] },
                    { "name": "Way", "components": [{ "type": "BezierPath", "points": [[0, 0, 0], [1, 0, 0], [1, 0, 1], [0, 0, 1], [-1, 0, 1], [-1, 0, 0], [0, 0, 0]] }] }
                  ]
                }
                """);
        }
        StartTown(content);
        var pup = Locator.Get<CharacterService>()!.CurrentCharacter.Transform.Position;
        // With Place.None the condition fails at once and no prop is made. Otherwise the four
        // kinds take turns, 125 of each.
        for (var i = 0; Props != Place.None && i < 500; i++)
        {
            var prop = Life.Instantiate(Resources.Load<SceneObject>($"Prop{i % s_moves.Length}")!, null);
            // 25 columns from -12 to 12 and 20 rows, which begin 3 ahead of the pup on z or 200
            // behind it. Prop 130 is in column 5 and row 5, so in sight it stands at -7 and 8 from
            // the pup.
            prop.Transform.Position = pup + new Vector3(i % 25 - 12, 0, i / 25 + (Props == Place.InSight ? 3 : -200));
        }
        for (var i = 0; i < 120; i++)
        {
            Frame();
        }
    }

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);
}
