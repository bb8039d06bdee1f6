/*
 * Writes the tile types that a texture's colours stand for onto the part of a world round
 * CenterPosition. Run loads the texture, warns about its reach if asked to, and hands it to
 * LoadFromTexture, which changes the tiles in place. It doesn't call the base's run, so the area
 * is set by the picture alone.
 */
using System;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric.Mutators;

/// <summary>Puts what was drawn onto a world: a village, a lake with a name.</summary>
[Serializable]
public sealed class ReplaceFromTexture : Mutator
{
    [Authored]
    private bool _canExtendWorldSize;

    [Authored]
    private Vector2Int _centerPosition;

    [Authored]
    private string _texturePath;

    public bool CanExtendWorldSize { get => _canExtendWorldSize; set => _canExtendWorldSize = value; }

    /// <summary>The tile on which the middle of the picture lies.</summary>
    public Vector2Int CenterPosition { get => _centerPosition; set => _centerPosition = value; }

    public string TexturePath { get => _texturePath; set => _texturePath = value; }

    public override void Run(World world)
    {
        var texture = LoadTextureFromPath(TexturePath);
        // Without a picture the world is left untouched.
        if (!Alive(texture))
        {
            EngineLog.Error("texture null");
            return;
        }
        if (CanExtendWorldSize)
        {
            ExtendWorldSizeToFixTexture(world, texture);
        }
        LoadFromTexture(world, texture);
    }

    public static Texture LoadTextureFromPath(string path) => Resources.Load<Texture>(path);

    /// <summary>Worlds keep their size: what doesn't fit is told, and left out.</summary>
    public void ExtendWorldSizeToFixTexture(World world, Texture texture)
    {
        if (Math.Abs(CenterPosition.X + (int)(texture.Width * 0.5f)) > world.Definition.Dimensions.X)
        {
            EngineLog.Warning($"{texture.Name} reaches beyond the world.", world);
        }
    }

    public void LoadFromTexture(World world, Texture texture)
    {
        // With a width of 4 and a centre at 10, the half is 2 and columns 8 to 11 are written.
        int halfWidth = texture.Width / 2, halfHeight = texture.Height / 2;
        for (var px = 0; px < halfWidth * 2; px++)
        {
            for (var py = 0; py < halfHeight * 2; py++)
            {
                int x = CenterPosition.X - halfWidth + px, y = CenterPosition.Y - halfHeight + py;
                // Pixels outside are passed over one by one, so a picture may hang over the
                // border.
                if (x < 0 || y < 0 || x >= world.Tiles.GetLength(0) || y >= world.Tiles.GetLength(1))
                {
                    continue;
                }
                // Rows lie one after another: pixel (1, 2) of a picture 4 wide is number 9.
                var color = texture.Pixels[py * texture.Width + px];
                // A colour without a tile leaves the type that was there.
                if (world.Definition.GetApproximateTileByColor(color) is { } definition)
                {
                    world.Tiles[x, y].Type = definition.Name;
                }
                else
                {
                    EngineLog.Warning($"tile not found {color}", world);
                }
            }
        }
    }
}
