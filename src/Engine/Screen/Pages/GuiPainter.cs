/*
 * Turns rectangles and text into batches that are drawn in the order of the calls. Gui.Run calls
 * Clear at the start of a frame; each draw call then fills the scratch mesh, and Take copies it
 * into the batches under the Clip of that moment. Clip is set by Gui around windows and scroll
 * views.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Screen.Letters;

namespace Engine.Screen.Pages;

/// <summary>Collects everything that the developer pages draw in a frame, on top of the picture.</summary>
internal sealed class GuiPainter : IFlatSource
{
    private readonly List<FlatBatch> _batches = [];
    /// <summary>
    /// Emptied batches wait here for BatchFor, so their lists keep their memory from frame to
    /// frame.
    /// </summary>
    private readonly Stack<FlatBatch> _spare = new();
    private readonly FlatMesh _mesh = new();
    private readonly TextLayout _layout = new();

    public Camera? Camera => null;

    public float Order => 1e6f;

    public Matrix World => Matrix.Identity;

    public IReadOnlyList<FlatBatch> Batches => _batches;

    /// <summary>In pixels from the bottom left; null for the whole window.</summary>
    public Rect? Clip { get; set; }

    public void Clear()
    {
        foreach (var batch in _batches)
        {
            batch.Vertices.Clear();
            batch.Indices.Clear();
            _spare.Push(batch);
        }
        _batches.Clear();
    }

    public void DrawRect(Rect pixels, Color color, Texture? texture = null)
    {
        if (color.A > 0)
        {
            _mesh.Clear();
            _mesh.Use(texture, null);
            _mesh.AddRect(pixels, new Rect(0, 0, 1, 1), color);
            Take();
        }
    }

    public void DrawText(Rect pixels, string text, in FontSettings settings, Color color)
    {
        if (text.Length > 0 && (Clip is not { } clip || clip.Overlaps(pixels)))
        {
            _layout.Set(text, settings, pixels.Size);
            _mesh.Clear();
            // Text starts at the top left corner, and with y counted from the bottom the top edge
            // is Max.Y.
            LetterWriter.Write(_mesh, _layout, new Vector2(pixels.X, pixels.Max.Y), color, new LetterLook());
            Take();
        }
    }

    private void Take()
    {
        for (var i = 0; i < _mesh.Parts.Count; i++)
        {
            var part = _mesh.Parts[i];
            // A part ends where the next one begins: with parts at 0 and 6 and 9 indices, they
            // cover 0 to 5 and 6 to 8.
            var end = i + 1 < _mesh.Parts.Count ? _mesh.Parts[i + 1].First : _mesh.Indices.Count;
            var batch = BatchFor(part);
            var first = batch.Vertices.Count;
            // All vertices are copied for each part, so one offset is enough to make the mesh's
            // indices fit the batch.
            batch.Vertices.AddRange(_mesh.Vertices);
            for (var index = part.First; index < end; index++)
            {
                batch.Indices.Add(first + _mesh.Indices[index]);
            }
        }
    }

    private FlatBatch BatchFor(in FlatMesh.Part part)
    {
        // Only the last batch may grow; adding to an earlier one would put new things beneath what
        // was drawn since.
        if (_batches.Count > 0 && _batches[^1] is var last && last.Texture == part.Texture && last.Material == part.Material && last.Clip.Equals(Clip))
        {
            return last;
        }
        // A spare batch still has its old texture, material and clip, so all three must be set.
        var batch = _spare.TryPop(out var spare) ? spare : new FlatBatch();
        (batch.Texture, batch.Material, batch.Clip) = (part.Texture, part.Material, Clip);
        _batches.Add(batch);
        return batch;
    }
}
