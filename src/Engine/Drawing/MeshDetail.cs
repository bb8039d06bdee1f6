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
    // In pixels. For what has only been seen larger than this nobody needs them yet.
    private const float LargestThinned = 300;

    // By how many pixels a surface may be off, and a shadow, whose own dots are larger.
    private const float Tolerance = 0.4f;
    private const float ShadowTolerance = 1.5f;

    private static readonly object s_lock = new();

    // One after the other: what is played meanwhile needs the processor more.
    private static Task s_work = Task.CompletedTask;

    private Task<ThinnedMesh[]>? _making;
    private int _madeFor = -1;

    /// <summary>From fine to coarse; none while they are made.</summary>
    public ThinnedMesh[] Levels { get; private set; } = [];

    /// <summary>For whoever knows better how it is thinned. After the mesh was made.</summary>
    public void Set(ThinnedMesh[] levels) => (_madeFor, Levels) = (mesh.BuildVersion, levels);

    /// <summary>0 for the mesh as it is, or the number of a coarser level.</summary>
    /// <param name="bounds">The box around it where it stands.</param>
    public int Choose(in Bounds bounds, bool isForShadow)
    {
        // Of something flat one sees nothing but its edge, which a thinner one would lose first.
        if (mesh.Bounds.Size is var whole && MathF.Min(whole.X, MathF.Min(whole.Y, whole.Z)) <= 0)
        {
            return 0;
        }
        var size = bounds.Size.Length * Picture.SharpnessAt(bounds);
        if ((size > LargestThinned && _madeFor != mesh.BuildVersion) || !IsMade())
        {
            return 0;
        }
        // How many pixels a metre of the mesh is long.
        var sharpness = size / mesh.Bounds.Size.Length;
        var level = Levels.Length;
        var tolerance = (isForShadow ? ShadowTolerance : Tolerance) / LodGroup.Bias;
        while (level > 0 && Levels[level - 1].Error * sharpness > tolerance)
        {
            level--;
        }
        return level;
    }

    public int[] GetTriangles(int level, int part) => level == 0 ? mesh.Triangles[part] : Levels[level - 1].Triangles[part];

    private bool IsMade()
    {
        if (_madeFor != mesh.BuildVersion)
        {
            (_madeFor, Levels) = (mesh.BuildVersion, []);
            if (Assets.Loading.IsExact)
            {
                (_making, Levels) = (null, MeshThinner.Thin(mesh));
                return true;
            }
            lock (s_lock)
            {
                var making = s_work.ContinueWith(_ => MeshThinner.Thin(mesh), TaskScheduler.Default);
                (_making, s_work) = (making, making);
            }
        }
        if (_making is { IsCompleted: true })
        {
            // One that can't be thinned stays as it is.
            Levels = _making.IsCompletedSuccessfully ? _making.Result : [];
            _making = null;
        }
        return _making is null;
    }
}
