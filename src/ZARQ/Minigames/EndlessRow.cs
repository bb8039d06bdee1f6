using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>A piece of a way that has no end.</summary>
public interface IRowPiece : IDisposable
{
    /// <summary>The place at which the next piece begins.</summary>
    Transform EndAnchor { get; }
}

/// <summary>
/// Lays pieces of a world one after the other along z, between two places that go along with the player. At most one comes
/// and one goes in a frame.
/// </summary>
/// <param name="makeNext">Makes the piece that follows on this one, and puts it there.</param>
public sealed class EndlessRow<TPiece>(Transform behind, Transform ahead, Func<TPiece, TPiece> makeNext) where TPiece : SceneComponent, IRowPiece
{
    private readonly List<TPiece> _pieces = [];

    /// <summary>From behind to ahead.</summary>
    public IReadOnlyList<TPiece> Pieces => _pieces;

    private bool IsNextDue => _pieces[^1].EndAnchor.Position.Z < ahead.Position.Z;

    /// <summary>Starts the row with its first piece. The other pieces in view follow one in each frame, so that no frame takes long.</summary>
    public void Begin(TPiece first) => _pieces.Add(first);

    /// <param name="needed">Stays, wherever it is.</param>
    public void Update(TPiece needed = null)
    {
        if (IsNextDue)
        {
            _pieces.Add(makeNext(_pieces[^1]));
        }
        if (_pieces[0] is var oldest && oldest != needed && oldest.EndAnchor.Position.Z < behind.Position.Z)
        {
            _pieces.RemoveAt(0);
            oldest.Dispose();
            Life.Destroy(oldest.SceneObject);
        }
    }

    /// <summary>The next one, or null at the end.</summary>
    public TPiece After(TPiece piece) => _pieces.IndexOf(piece) + 1 is var next && next < _pieces.Count ? _pieces[next] : null;

    public void Clear()
    {
        _pieces.ForEach(static piece => piece.Dispose());
        _pieces.Clear();
    }
}
