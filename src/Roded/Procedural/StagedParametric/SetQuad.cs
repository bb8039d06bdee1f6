using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>
/// A tile over whose edges its neighbours can spread. Its shader finds all about them in the vertices of the mesh: the tile's own terrain
/// in the first texture coordinates, those of its neighbours in the colours, how each of them ends in the second coordinates, and from
/// which side it comes in the third.
/// </summary>
public class SetQuad : SceneComponent
{
    /// <summary>The value is the terrain's place in the atlas.</summary>
    public enum eTerrainTypes
    {
        Grass_Harborvale = 0,
        Grass_Tall = 1,
        Grass_YellowBurnt = 2,
        Grass_PatchyUntamed = 3,
        Water_Pond = 4,
        Lava_Dino = 5,
        Water_Swampy = 6,
        Mud_Harborvale = 7,
        Mud_StickyTar = 8,
        Water_Sea = 9,
        Sand_Dry = 10,
        Sand_Wet = 11,
        Dirt_Farm = 12,
        Dirt_Dino = 13,
        Pathway_Harborvale = 14,
        Pathway_Dino = 15,
    }

    /// <summary>Opposite sides are each other's negative.</summary>
    public enum eNeighbourType
    {
        TOP = 1,
        RIGHT = 2,
        BOTTOM = -1,
        LEFT = -2,
    }

    /// <summary>How a terrain ends where it runs over another.</summary>
    public enum eSplatType
    {
        NONE = 0,
        DINO_DIRT = 1,
        DINO_PATHWAY = 2,
        GENERIC = 3,
        WATER_SEA = 4,
    }

    private const float AtlasSize = 16;
    private const int Sides = 4;

    public readonly Dictionary<eTerrainTypes, int> SPLAT_TYPES = [];

    [Authored]
    private eTerrainTypes m_TerrainType;

    [Authored]
    private SetQuad m_TopNeighbour;

    [Authored]
    private SetQuad m_RightNeighbour;

    [Authored]
    private SetQuad m_BottomNeighbour;

    [Authored]
    private SetQuad m_LeftNeighbour;

    [Authored]
    private SetQuad m_DiagonalNeighbour;

    [Authored]
    private float m_DiagonalRotation;

    private Mesh m_Mesh;

    // One for each vertex. Without any in the template, they are worked out from the mesh.
    [Authored]
    private List<Vector3> m_UV = [];

    [Authored]
    private List<Vector4> m_UV2 = [];

    [Authored]
    private List<Vector4> m_UV3 = [];

    [Authored]
    private Color[] m_VertColours = [];

    private List<SetQuad> m_Neighbours = [];

    public SetQuad()
    {
        foreach (var terrain in Enum.GetValues<eTerrainTypes>())
        {
            SPLAT_TYPES[terrain] = (int)(terrain switch
            {
                eTerrainTypes.Water_Sea or eTerrainTypes.Lava_Dino => eSplatType.WATER_SEA,
                eTerrainTypes.Dirt_Dino => eSplatType.DINO_DIRT,
                eTerrainTypes.Pathway_Dino => eSplatType.DINO_PATHWAY,
                _ => eSplatType.GENERIC,
            });
        }
    }

    /// <summary>In radians, as the tile sees it that is being written.</summary>
    public float Rotation { get; set; }

    /// <summary>Neighbours with a lower priority spread over this tile.</summary>
    public int TerrainPriority { get; set; }

    public Mesh Mesh => m_Mesh;

    public void LoadQuadData() => SetUVs();

    /// <summary>Copies the mesh and writes the tile's neighbours into it.</summary>
    public void SetUVs()
    {
        if (!Alive(m_Mesh) && GetComponent<MeshRenderer>() is { } renderer && Alive(renderer.Mesh))
        {
            m_Mesh = renderer.Mesh = renderer.Mesh.Copy();
        }
        if (!Alive(m_DiagonalNeighbour))
        {
            m_Neighbours = [m_TopNeighbour, m_RightNeighbour, m_BottomNeighbour, m_LeftNeighbour];
        }
    }

    /// <summary>The first terrain for a name that nobody has.</summary>
    public static eTerrainTypes GetTerrainTypeFromString(string name)
        => Array.Find(Enum.GetValues<eTerrainTypes>(), terrain => terrain.ToString() == name);

    public void SetTerrainType(eTerrainTypes type, int priority) => (m_TerrainType, TerrainPriority) = (type, priority);

    public void SetNeighbour(SetQuad neighbour, eNeighbourType side)
    {
        SideOf(this, side) = neighbour;
        if (Alive(neighbour))
        {
            SideOf(neighbour, (eNeighbourType)(-(int)side)) = this;
        }
        SetUVs();
    }

    public void SetBaseMesh(Mesh mesh)
    {
        if (Alive(m_Mesh))
        {
            Destroy(m_Mesh);
            m_Mesh = null;
        }
        if (GetComponent<MeshRenderer>() is { } renderer)
        {
            renderer.Mesh = mesh;
        }
        SetUVs();
    }

    public void ClearNeighbours()
        => m_TopNeighbour = m_RightNeighbour = m_BottomNeighbour = m_LeftNeighbour = m_DiagonalNeighbour = null;

    /// <summary>Writes into the mesh what its shader must know.</summary>
    public void UpdateMesh(bool updateNeighbours)
    {
        if (!Alive(m_Mesh))
        {
            return;
        }
        TakeVertices();
        var own = GetNormalizedIndex((int)m_TerrainType, AtlasSize);
        for (var i = 0; i < m_UV.Count; i++)
        {
            m_UV[i] = m_UV[i] with { Z = own };
        }
        m_Mesh.SetTexCoords(0, [.. m_UV.ConvertAll(static at => new Vector4(at, 0))]);

        SetRotation(m_TopNeighbour, 0);
        SetRotation(m_RightNeighbour, -MathF.PI / 2);
        SetRotation(m_BottomNeighbour, MathF.PI);
        SetRotation(m_LeftNeighbour, MathF.PI / 2);
        SetRotation(m_DiagonalNeighbour, m_DiagonalRotation);
        m_Neighbours.Sort(SortNeighbours);

        Array.Fill(m_VertColours, GetVertColour());
        m_UV2 = [.. Enumerable.Repeat(GetSplat(), m_UV.Count)];
        m_UV3 = [.. Enumerable.Repeat(GetRotation(), m_UV.Count)];
        m_Mesh.Colors = Array.ConvertAll(m_VertColours, static color => (Color32)color);
        m_Mesh.SetTexCoords(1, [.. m_UV2]);
        m_Mesh.SetTexCoords(2, [.. m_UV3]);

        if (updateNeighbours)
        {
            foreach (var neighbour in (ReadOnlySpan<SetQuad>)[m_TopNeighbour, m_RightNeighbour, m_BottomNeighbour, m_LeftNeighbour])
            {
                IfAlive(neighbour)?.UpdateMesh(false);
            }
        }
    }

    /// <summary>Gets the side from which a neighbour spreads over this tile. False if none does.</summary>
    /// <param name="priority">From 0, for the last neighbour that was sorted, up to 3.</param>
    public bool GetBlendRotation(out float rotation, int priority)
    {
        rotation = 0;
        if (!Alive(m_Mesh) || priority is < 0 or >= Sides || m_Mesh.GetTexCoords(1) is not [var splat, ..] || m_Mesh.GetTexCoords(2) is not [var turned, ..])
        {
            return false;
        }
        (var blends, rotation) = priority switch
        {
            0 => (splat.W, turned.W),
            1 => (splat.Z, turned.Z),
            2 => (splat.Y, turned.Y),
            _ => (splat.X, turned.X),
        };
        return blends > 0;
    }

    /// <summary>The middle of a place in the atlas.</summary>
    public static float GetNormalizedIndex(int index, float atlasSize) => (index + 0.5f) / atlasSize;

    public static void SetRotation(SetQuad neighbour, float rotation)
    {
        if (Alive(neighbour))
        {
            neighbour.Rotation = rotation;
        }
    }

    public Color GetVertColour()
    {
        var all = Collect(static (_, neighbour) => GetNormalizedIndex((int)neighbour.m_TerrainType, AtlasSize));
        return new Color(all.X, all.Y, all.Z, all.W);
    }

    public Vector4 GetSplat()
        => Collect(static (own, neighbour) => own.HasBlend(neighbour) ? GetNormalizedIndex(own.SPLAT_TYPES[neighbour.m_TerrainType], AtlasSize) : 0);

    public Vector4 GetRotation() => Collect(static (_, neighbour) => neighbour.Rotation);

    /// <summary>Places without one come first, then the highest priority.</summary>
    public static int SortNeighbours(SetQuad a, SetQuad b)
        => (Alive(a), Alive(b)) switch
        {
            (false, false) => 0,
            (false, true) => -1,
            (true, false) => 1,
            _ => b.TerrainPriority.CompareTo(a.TerrainPriority),
        };

    public bool HasBlend(SetQuad neighbour) => Alive(neighbour) && neighbour.TerrainPriority < TerrainPriority;

    protected override void OnDestroyed()
    {
        if (Alive(m_Mesh))
        {
            Destroy(m_Mesh);
        }
        base.OnDestroyed();
    }

    private static ref SetQuad SideOf(SetQuad quad, eNeighbourType side)
    {
        switch (side)
        {
            case eNeighbourType.TOP: return ref quad.m_TopNeighbour;
            case eNeighbourType.RIGHT: return ref quad.m_RightNeighbour;
            case eNeighbourType.BOTTOM: return ref quad.m_BottomNeighbour;
            default: return ref quad.m_LeftNeighbour;
        }
    }

    private Vector4 Collect(Func<SetQuad, SetQuad, float> ask)
    {
        return new Vector4(Of(0), Of(1), Of(2), Of(3));

        float Of(int i) => i < m_Neighbours.Count && Alive(m_Neighbours[i]) ? ask(this, m_Neighbours[i]) : 0;
    }

    private void TakeVertices()
    {
        var vertices = m_Mesh.Vertices;
        if (m_UV.Count != vertices.Length)
        {
            m_UV = [.. Array.ConvertAll(vertices, static at => new Vector3(at.X + 0.5f, at.Z + 0.5f, 0))];
        }
        if (m_VertColours.Length != vertices.Length)
        {
            m_VertColours = new Color[vertices.Length];
        }
    }
}
