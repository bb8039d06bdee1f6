/*
 * Moves an index through the sprites with wrap-around and shows the sprite found there; Next and
 * Previous both go through Step.
 */
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI.Utilities;

/// <summary>Steps a picture through a list of them, round and round.</summary>
public sealed class SpriteSwapper : SceneComponent
{
    [Authored]
    private Image _image;

    [Authored]
    private Sprite[] _sprites = [];

    [Authored]
    private int _index;

    /// <summary>
    /// The remainder in C# can be negative, hence the added n: for -1 and 4 it gives 3. The n must
    /// not be zero.
    /// </summary>
    public static int Modulo(int x, int n) => (x % n + n) % n;

    public static void UpdateImage(Image image, Sprite[] sprites, int index)
    {
        // An index out of range or a dead sprite leaves the current picture standing.
        if (index >= 0 && index < sprites.Length && Alive(image) && Alive(sprites[index]))
        {
            image.Sprite = sprites[index];
        }
    }

    public void Next() => Step(1);

    public void Previous() => Step(-1);

    public void UpdateImage() => UpdateImage(_image, _sprites, _index);

    private void Step(int way)
    {
        if (_sprites.Length > 0)
        {
            _index = Modulo(_index + way, _sprites.Length);
            UpdateImage();
        }
    }
}
