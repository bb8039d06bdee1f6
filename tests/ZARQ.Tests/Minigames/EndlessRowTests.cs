using System;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Minigames;

namespace ZARQ.Tests.Minigames;

/// <summary>A way without an end, of which there is never more than one can see.</summary>
public sealed class EndlessRowTests : GameTest
{
    private readonly Transform _behind = MakeAt("Behind", -15), _ahead = MakeAt("Ahead", 25);

    [Fact]
    public void Pieces_come_ahead_of_the_player_and_go_behind()
    {
        var row = new EndlessRow<Piece>(_behind, _ahead, static last => MakePiece(last.EndAnchor.Position.Z));
        row.Begin(MakePiece(0));
        // One in each frame, until there is enough to see.
        for (var frame = 1; frame <= 4; frame++)
        {
            row.Update();
            Assert.Equal(Math.Min(frame + 1, 3), row.Pieces.Count);
        }
        Assert.Equal([0f, 10, 20], row.Pieces.Select(static piece => piece.Transform.Position.Z));
        var first = row.Pieces[0];
        Assert.Same(row.Pieces[1], row.After(first));
        Assert.Null(row.After(row.Pieces[2]));

        _behind.Position = new Vector3(0, 0, 11);
        _ahead.Position = new Vector3(0, 0, 45);
        // Whoever is needed stays, however far away.
        row.Update(first);
        Assert.Equal([0f, 10, 20, 30], row.Pieces.Select(static piece => piece.Transform.Position.Z));
        row.Update();
        Assert.Equal([10f, 20, 30, 40], row.Pieces.Select(static piece => piece.Transform.Position.Z));
        Assert.True(first.IsDisposed);
        row.Update();
        Assert.Equal(4, row.Pieces.Count);
    }

    private static Piece MakePiece(float z)
    {
        var piece = Make<Piece>("Piece");
        piece.Transform.Position = new Vector3(0, 0, z);
        piece.EndAnchor = MakeAt("End", z + 10);
        return piece;
    }

    private static Transform MakeAt(string name, float z)
    {
        var place = Make<Piece>(name).Transform;
        place.Position = new Vector3(0, 0, z);
        return place;
    }

    private sealed class Piece : SceneComponent, IRowPiece
    {
        public Transform EndAnchor { get; set; }

        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }
}
