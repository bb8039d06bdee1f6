/*
 * Stores what is slow to work out about a landscape in one file and reads it back part by part.
 * Save makes every part in memory and writes a head with a mark, a hash of the landscape's source
 * and a table of where each part lies, followed by the parts themselves. Of finds such a file and
 * gives it out only if that hash still fits, and Read then jumps to one part and hands it to
 * ReadMeshes, ReadPatches or ReadPainting. Nothing in a part describes its layout, so each writing
 * method and its reading twin must keep the same order of fields.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Security.Cryptography;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Physics;

namespace Engine.Land;

/// <summary>
/// The meshes and textures of a landscape, which the content build makes: Bay.land for Bay.asset.json. The game reads only
/// the parts that it needs. If the file is missing or the landscape has changed since, the game makes them itself.
/// </summary>
public sealed class LandFile
{
    public const string Ending = ".land";

    /// <summary>
    /// The first four bytes of the file. The constructor refuses anything that starts differently
    /// before it trusts the counts that follow.
    /// </summary>
    private const int Mark = 0x33444e4c;

    private readonly AssetFile _file;
    /// <summary>
    /// The SHA-256 hash of the landscape's source at the time of Save; Of compares it with the
    /// source as it is now.
    /// </summary>
    private readonly byte[] _madeOf;
    /// <summary>
    /// Where each part lies, by its name, with starts counted in bytes from the beginning of the
    /// file.
    /// </summary>
    private readonly Dictionary<string, (long Start, long Length)> _parts = [];

    /// <summary>
    /// Reads the head only and closes the file again; the fields must come in the order in which
    /// Head writes them. The file itself is kept, as Read opens it again for each part.
    /// </summary>
    internal LandFile(AssetFile file)
    {
        _file = file;
        using var reader = new BinaryReader(file.Open());
        if (reader.ReadInt32() != Mark)
        {
            throw new InvalidDataException("This is no file of a landscape.");
        }
        _madeOf = reader.ReadList<byte>();
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            // Name, start and length are read in just this order, as C# evaluates the index before
            // the value and the pair from left to right.
            _parts[reader.ReadString()] = (reader.ReadInt64(), reader.ReadInt64());
        }
    }

    /// <summary>The file of a landscape as it is now; null where there is none that can be relied on. From any thread.</summary>
    internal static LandFile? Of(Landscape land)
    {
        // After a file was changed while the game runs, the built data may be out of date.
        if (ContentWatch.HasSeenNews || Resources.PathOf(land) is not { } path || ContentFiles.Find(path).FirstOrDefault(static entry => entry.Ending == Ending) is not { } made)
        {
            return null;
        }
        var file = (LandFile)ContentFiles.ReadAsset(made, typeof(LandFile));
        // The hash covers only the bytes of the landscape's own source. Plants have files of their
        // own, which is why ReadPatches checks their meshes once more.
        return ContentFiles.Open(path, DataAssetReader.Ending) is { } source && SHA256.HashData(source.Bytes).AsSpan().SequenceEqual(file._madeOf) ? file : null;
    }

    /// <summary>
    /// Gives null if the file has no part of that name, so that the caller can make it instead. The
    /// stream is closed on return, so the function passed in must read all it needs at once and
    /// keep no reader for later.
    /// </summary>
    internal T? Read<T>(string part, Func<BinaryReader, T> read) where T : class
    {
        if (!_parts.TryGetValue(part, out var place))
        {
            return null;
        }
        // A stream for each call, so reading one part doesn't move the position of another.
        using var stream = _file.Open();
        stream.Position = place.Start;
        using var reader = new BinaryReader(stream);
        return read(reader);
    }

    /// <summary>Makes all of it. Needs neither window nor graphics card.</summary>
    public static void Save(Landscape land, AssetFile source, string target)
    {
        (string Name, Action<BinaryWriter> Write)[] parts =
        [
            (nameof(Landscape.Ground), file => WriteMeshes(file, LandMesher.MakeGround(land), hasTree: true)),
            (nameof(Landscape.Water), file => WriteMeshes(file, [LandMesher.MakeWater(land)], hasTree: false)),
            (nameof(Landscape.Trees), file => file.WriteList<LandTree>(LandPlanter.FindTrees(land))),
            (nameof(Landscape.Patches), file => WritePatches(file, land)),
            (nameof(Landscape.Painting), file => WritePainting(file, LandPainter.Make(land))),
        ];
        // All parts are finished before anything is written, since the head comes first and must
        // know how long they are. It also means that a part that fails to be made leaves the
        // target untouched.
        var made = Array.ConvertAll(parts, static part =>
        {
            var bytes = new MemoryStream();
            using var file = new BinaryWriter(bytes);
            part.Write(file);
            return bytes.ToArray();
        });
        // Written once on trial, only to learn its length. The starts are whole numbers of eight
        // bytes whatever their value, so the real head is just as long. With a head of 200 bytes
        // and a ground of 1000, the ground starts at 200 and the water at 1200.
        var head = Head(0).Length;
        using var whole = File.Create(target);
        whole.Write(Head(head));
        Array.ForEach(made, bytes => whole.Write(bytes));

        // The start passed in is that of the first part; each further one begins where the part
        // before it ends. The parts must therefore be written without gaps and in the order of the
        // table.
        byte[] Head(long start)
        {
            var bytes = new MemoryStream();
            using var file = new BinaryWriter(bytes);
            file.Write(Mark);
            file.WriteList<byte>(SHA256.HashData(source.Bytes));
            file.Write(parts.Length);
            foreach (var (part, written) in parts.Zip(made))
            {
                file.Write(part.Name);
                file.Write(start);
                file.Write(written.LongLength);
                start += written.Length;
            }
            return bytes.ToArray();
        }
    }

    /// <summary>
    /// The twin of WriteMeshes. Initialisers run from top to bottom, so moving a line here changes
    /// what is read from where.
    /// </summary>
    internal static Mesh[] ReadMeshes(BinaryReader file)
    {
        var meshes = new Mesh[file.ReadInt32()];
        for (var i = 0; i < meshes.Length; i++)
        {
            var mesh = new Mesh
            {
                Name = file.ReadString(),
                Vertices = file.ReadList<Numbers.Vector3>(),
                Normals = file.ReadList<Numbers.Vector3>(),
                Colors = file.ReadList<Numbers.Color32>(),
                Triangles = ReadTriangles(file),
            };
            mesh.SetTexCoords(0, file.ReadList<Numbers.Vector4>());
            // Ground has its tree stored with it, water has not; the flag keeps the reader in step
            // for both.
            if (file.ReadBoolean())
            {
                TriangleTree.Read(mesh, file);
            }
            meshes[i] = Lasting.Watch(mesh);
        }
        return meshes;
    }

    // A hundred times as large with all the plants as they stand there, and not read sooner than those are copied.
    internal static LandPatch[] ReadPatches(BinaryReader file, Landscape land)
    {
        // One list of places for each kind of small plant, as FindSmall gave them to WritePatches.
        var spots = new LandSpot[file.ReadInt32()][];
        for (var kind = 0; kind < spots.Length; kind++)
        {
            spots[kind] = file.ReadList<LandSpot>();
        }
        var thinned = new Dictionary<Mesh, ThinnedMesh[]>();
        // The file doesn't name the meshes, so MeshesOf must return them in the same order here as
        // in WritePatches, which holds as long as it gets the same spots and the same plants.
        foreach (var mesh in LandPlanter.MeshesOf(land, spots))
        {
            // Both are read even if the levels are then thrown away; otherwise the next mesh would
            // be read from the middle of this one. The levels are lists of corner numbers, which
            // mean nothing for a mesh with another number of corners.
            var (corners, levels) = (file.ReadInt32(), ReadLevels(file));
            // A plant may have been changed alone.
            thinned[mesh] = corners == mesh.Vertices.Length ? levels : LandPlanter.Thin(mesh);
        }
        return LandPlanter.JoinAll(land, spots, thinned);
    }

    /// <summary>
    /// Paint, kinds and meadow, in the order of WritePainting. The stream below is left open, as it
    /// belongs to Read.
    /// </summary>
    internal static LandPainting ReadPainting(BinaryReader file)
    {
        // Most of it is one colour, with long edges.
        using var unpacked = new BinaryReader(new BrotliStream(file.BaseStream, CompressionMode.Decompress, leaveOpen: true));
        return new LandPainting(ReadTexture(unpacked), ReadTexture(unpacked), ReadTexture(unpacked));
    }

    /// <summary>
    /// The flag for the tree is written with each mesh, so that ReadMeshes needs not be told which
    /// part it reads.
    /// </summary>
    private static void WriteMeshes(BinaryWriter file, Mesh[] meshes, bool hasTree)
    {
        file.Write(meshes.Length);
        foreach (var mesh in meshes)
        {
            file.Write(mesh.Name);
            file.WriteList<Numbers.Vector3>(mesh.Vertices);
            file.WriteList<Numbers.Vector3>(mesh.Normals);
            file.WriteList<Numbers.Color32>(mesh.Colors);
            WriteTriangles(file, mesh.Triangles);
            file.WriteList<Numbers.Vector4>(mesh.GetTexCoords(0));
            file.Write(hasTree);
            if (hasTree)
            {
                TriangleTree.Of(mesh).Write(file);
            }
        }
    }

    /// <summary>
    /// Writes each list of corners with a flag for its width, as two bytes are enough for numbers
    /// up to 65535. A full chunk of ground has 51 x 51 = 2601 corners, so it takes half the room.
    /// An empty list counts as small.
    /// </summary>
    private static void WriteTriangles(BinaryWriter file, int[][] triangles)
    {
        file.Write(triangles.Length);
        foreach (var part in triangles)
        {
            var isSmall = Array.TrueForAll(part, static corner => corner <= ushort.MaxValue);
            file.Write(isSmall);
            if (isSmall)
            {
                file.WriteList<ushort>(Array.ConvertAll(part, static corner => (ushort)corner));
            }
            else
            {
                file.WriteList<int>(part);
            }
        }
    }

    /// <summary>
    /// Undoes WriteTriangles: short numbers are widened again, since meshes take only int.
    /// </summary>
    private static int[][] ReadTriangles(BinaryReader file)
    {
        var triangles = new int[file.ReadInt32()][];
        for (var part = 0; part < triangles.Length; part++)
        {
            if (!file.ReadBoolean())
            {
                triangles[part] = file.ReadList<int>();
                continue;
            }
            var corners = file.ReadList<ushort>();
            // Needs no clearing first, as the loop below fills every element.
            triangles[part] = GC.AllocateUninitializedArray<int>(corners.Length);
            for (var i = 0; i < corners.Length; i++)
            {
                triangles[part][i] = corners[i];
            }
        }
        return triangles;
    }

    /// <summary>
    /// Only triangles and error are stored. The corners are those of the plant's full mesh, which
    /// is not in this file.
    /// </summary>
    private static void WriteLevels(BinaryWriter file, ThinnedMesh[] levels)
    {
        file.Write(levels.Length);
        foreach (var level in levels)
        {
            WriteTriangles(file, level.Triangles);
            file.Write(level.Error);
        }
    }

    private static ThinnedMesh[] ReadLevels(BinaryReader file)
    {
        var levels = new ThinnedMesh[file.ReadInt32()];
        for (var level = 0; level < levels.Length; level++)
        {
            levels[level] = new ThinnedMesh(ReadTriangles(file), file.ReadSingle());
        }
        return levels;
    }

    /// <summary>
    /// Stores where the small plants stand and how their meshes are thinned, but not the patches
    /// joined from them; ReadPatches does the joining.
    /// </summary>
    private static void WritePatches(BinaryWriter file, Landscape land)
    {
        var spots = LandPlanter.FindSmall(land);
        file.Write(spots.Length);
        Array.ForEach(spots, kind => file.WriteList<LandSpot>(kind));
        foreach (var mesh in LandPlanter.MeshesOf(land, spots))
        {
            // Lets ReadPatches notice that a plant was changed without the landscape, and thin it
            // anew.
            file.Write(mesh.Vertices.Length);
            WriteLevels(file, LandPlanter.Thin(mesh));
        }
    }

    private static void WritePainting(BinaryWriter file, LandPainting painting)
    {
        // Must be disposed before the part is taken from memory, as only then does the Brotli
        // stream write its last block. It leaves the stream below open for its own writer.
        using var packed = new BinaryWriter(new BrotliStream(file.BaseStream, CompressionLevel.Fastest, leaveOpen: true));
        foreach (var texture in new[] { painting.Paint, painting.Kinds, painting.Meadow })
        {
            packed.Write(texture.Name);
            packed.Write(texture.Width);
            packed.Write(texture.Height);
            packed.WriteList<Numbers.Color32>(texture.Pixels);
        }
    }

    /// <summary>
    /// The size stands before the pixels, and the tuple reads its fields from left to right, as
    /// WritePainting wrote them.
    /// </summary>
    private static Texture ReadTexture(BinaryReader file)
    {
        var (name, width, height) = (file.ReadString(), file.ReadInt32(), file.ReadInt32());
        return Texture.OfPixels(width, height, name, file.ReadList<Numbers.Color32>());
    }
}

/// <summary>Reads the landscapes that the content build has made.</summary>
public sealed class LandFileReader : AssetReader
{
    public override string[] Endings => [LandFile.Ending];

    public override bool HasKeys => false;

    public override Type[] Makes => [typeof(LandFile)];

    /// <summary>
    /// Costs little even for a large landscape, since only the head is read here.
    /// </summary>
    public override object Read(AssetFile file, Type wanted) => new LandFile(file);
}
