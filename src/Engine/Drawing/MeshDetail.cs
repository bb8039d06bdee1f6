using System;
using System.Threading.Tasks;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// Finds out which triangles of a mesh would be missed from where it is seen. The coarser lists are made in the background,
/// once it has been seen from so far that they are worth it.
/// </summary>
internal sealed class MeshDetail(Mesh mesh)
{
    public const float UsualLargestThinned = 300;

    // In pixels: the largest error of a visible surface, of an outline, of a shadow, and of a shape that hides others.
    private const float Tolerance = 0.4f;
    private const float OutlineTolerance = 1;
    private const float ShadowTolerance = 1.5f;
    private const float CoverTolerance = 2;

    // And by how many metres a shadow may be off wherever it is: about one of its dots.
    private const float LeastShadowTolerance = 0.03f;

    private static readonly object s_lock = new();

    // Only one mesh is simplified at a time, as the running game needs the processor more.
    private static Task s_work = Task.CompletedTask;

    private readonly Series _levels = new(mesh, isShape: false);
    private readonly Series _shapes = new(mesh, isShape: true);

    /// <summary>In pixels. A mesh is simplified only after it was seen smaller than this, unless each triangle takes time.</summary>
    public static float LargestThinned { get; set; } = UsualLargestThinned;

    /// <summary>In pixels: a surface may always be off by this much, however much detail is asked for, and a line around it by twice as much.</summary>
    public static float LeastTolerance { get; set; }

    /// <summary>From fine to coarse; none while they are made.</summary>
    public ThinnedMesh[] Levels => _levels.All;

    /// <summary>The same for shadows and outlines, which need no more than its shape.</summary>
    public ThinnedMesh[] Shapes => _shapes.All;

    // Of something flat one sees nothing but its edge, which a thinner one would lose first.
    private bool IsFlat => mesh.Bounds.Size is var whole && MathF.Min(whole.X, MathF.Min(whole.Y, whole.Z)) <= 0;

    /// <summary>Sets the simplified versions, for code that has better ones. Call this after the mesh was made.</summary>
    public void Set(ThinnedMesh[] levels) => _levels.Set(levels);

    /// <summary>0 for the mesh as it is, or the number of a coarser level.</summary>
    /// <param name="bounds">The box around it where it stands.</param>
    public int Choose(in Bounds bounds)
    {
        var size = bounds.Size.Length * Picture.SharpnessAt(bounds);
        return IsFlat || (size > LargestThinned && !_levels.IsBegun) ? 0 : _levels.Choose(size, MathF.Max(Tolerance / LodGroup.Bias, LeastTolerance));
    }

    /// <summary>0 for the mesh as it is, or the number of a coarser shape, below 0.</summary>
    public int ChooseForOutline(in Bounds bounds) => IsFlat ? 0 : -_shapes.Choose(bounds.Size.Length * Picture.SharpnessAt(bounds), MathF.Max(OutlineTolerance / LodGroup.Bias, LeastTolerance * 2));

    /// <inheritdoc cref="ChooseForOutline"/>
    public int ChooseForShadow(in Bounds bounds)
    {
        var sharpness = Picture.SharpnessAt(bounds);
        return IsFlat ? 0 : -_shapes.Choose(bounds.Size.Length * sharpness, MathF.Max(ShadowTolerance / LodGroup.Bias, LeastShadowTolerance * sharpness));
    }

    /// <summary>The simplest shape that hides the same things as the mesh, and its largest error in metres.</summary>
    public (int Level, float Error) ChooseForCover(in Bounds bounds)
    {
        var level = IsFlat ? 0 : _shapes.Choose(bounds.Size.Length * Picture.SharpnessAt(bounds), CoverTolerance);
        return level == 0 ? (0, 0) : (-level, Shapes[level - 1].Error * bounds.Size.Length / mesh.Bounds.Size.Length);
    }

    public int[] GetTriangles(int level, int part)
        => level == 0 ? mesh.Triangles[part] : level > 0 ? Levels[level - 1].Triangles[part] : Shapes[-level - 1].Triangles[part];

    private sealed class Series(Mesh mesh, bool isShape)
    {
        private Task<ThinnedMesh[]>? _making;
        private int _madeFor = -1;

        public ThinnedMesh[] All { get; private set; } = [];

        public bool IsBegun => _madeFor == mesh.BuildVersion;

        public void Set(ThinnedMesh[] levels) => (_madeFor, All) = (mesh.BuildVersion, levels);

        /// <param name="size">Of the mesh in the picture, in pixels.</param>
        /// <param name="tolerance">In pixels.</param>
        public int Choose(float size, float tolerance)
        {
            if (!IsMade())
            {
                return 0;
            }
            // How many pixels a metre of the mesh is long.
            var sharpness = size / mesh.Bounds.Size.Length;
            // The coarsest that is exact enough.
            var (level, coarsest) = (0, All.Length);
            while (level < coarsest)
            {
                var middle = (level + coarsest + 1) / 2;
                (level, coarsest) = All[middle - 1].Error * sharpness > tolerance ? (level, middle - 1) : (middle, coarsest);
            }
            return level;
        }

        private bool IsMade()
        {
            if (!IsBegun)
            {
                (_madeFor, All) = (mesh.BuildVersion, []);
                if (Assets.Loading.IsExact)
                {
                    (_making, All) = (null, MeshThinner.Thin(mesh, isShape));
                    return true;
                }
                lock (s_lock)
                {
                    var making = s_work.ContinueWith(_ => MeshThinner.Thin(mesh, isShape), TaskScheduler.Default);
                    (_making, s_work) = (making, making);
                }
            }
            if (_making is { IsCompleted: true })
            {
                // If simplifying has failed, the mesh is always drawn as it is.
                All = _making.IsCompletedSuccessfully ? _making.Result : [];
                _making = null;
            }
            return _making is null;
        }
    }
}
