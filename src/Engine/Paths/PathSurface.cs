using System.Threading.Tasks;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

/// <summary>Brings ground to walk on into the scene, for as long as it is switched on.</summary>
public sealed class PathSurface : SceneComponent
{
    private PathGrid? _grid;

    /// <summary>Made beforehand, or by <see cref="Build"/>.</summary>
    [Authored]
    public PathGrid? Grid
    {
        get => _grid;
        set
        {
            PathWorld.Remove(this);
            _grid = value;
            if (IsActiveAndEnabled && IsCreated)
            {
                PathWorld.Add(this);
            }
        }
    }

    /// <summary>The box in which ground is looked for, in the object's space.</summary>
    [Authored]
    public Vector3 Center { get; set; }

    [Authored]
    public Vector3 Size { get; set; } = new(20, 10, 20);

    [Authored]
    public float CellSize { get; set; } = 0.4f;

    /// <summary>Agents on this ground keep this distance to walls.</summary>
    [Authored]
    public float AgentRadius { get; set; } = 0.4f;

    /// <summary>And this far from obstacles, which come and go: half a pup.</summary>
    [Authored]
    public float ObstacleMargin { get; set; } = 0.3f;

    /// <summary>So large that no frame has time for all that stands on it: where somebody looks on, one walks there only some frames later.</summary>
    [Authored]
    public bool IsLarge { get; set; }

    [Authored]
    public int GroundLayers { get; set; } = Layers.Mask("Terrain");

    /// <summary>Makes it anew from the colliders that stand in its box now.</summary>
    public void Build() => Grid = Builder.Build(Area);

    /// <summary>The same over several frames, so that none has to wait. Until then the old ground holds.</summary>
    public AssetHandle<PathGrid> BuildAsync()
    {
        var handle = new AssetHandle<PathGrid>();
        var (builder, area) = (Builder, Area);
        var rows = builder.Survey(area).GetEnumerator();
        var making = default(Task<PathGrid>);
        var work = default(Loading.Work)!;
        Loading.Add(work = new Loading.Work(0, Step) { Handle = handle });
        return handle;

        bool Step()
        {
            if (IsMissing || !handle.IsValid)
            {
                handle.Fail("Nobody needs it any more.");
                return true;
            }
            if (making is null)
            {
                if (rows.MoveNext() && rows.Current is { } heights)
                {
                    work.Waiting = making = Task.Run(() => builder.Make(area, heights));
                }
                return false;
            }
            Grid = making.GetAwaiter().GetResult();
            handle.Succeed(Grid);
            return true;
        }
    }

    /// <summary>Makes it from the ground of one for narrower agents, in no time.</summary>
    public void BuildFrom(PathSurface narrower)
        => Grid = Alive(narrower.Grid) ? narrower.Grid.Narrowed(AgentRadius - narrower.AgentRadius) : null;

    private PathBuilder Builder => new() { CellSize = CellSize, AgentRadius = AgentRadius, GroundLayers = GroundLayers };

    private Bounds Area => new Bounds(Center, Size).Transformed(Transform.World);

    protected internal override void OnEnabled()
    {
        if (IsLarge && Loading.IsWatched && Alive(Grid))
        {
            PathWorld.AddInSteps(this);
        }
        else
        {
            PathWorld.Add(this);
        }
    }

    protected internal override void OnDisabled() => PathWorld.Remove(this);
}
