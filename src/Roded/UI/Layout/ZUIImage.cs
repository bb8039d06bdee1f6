using Engine.Drawing;
using Engine.Numbers;
using Engine.Screen;

namespace Roded.UI;

/// <summary>A picture of the screen kit.</summary>
public class ZUIImage : Image, IZUIElement
{
    /// <summary>Shows the whole of a texture.</summary>
    public void SetTexture(Texture texture)
    {
        if (Alive(texture))
        {
            Sprite = new Sprite { Texture = texture, Area = new Rect(0, 0, texture.Width, texture.Height), PixelsPerUnit = 1 };
        }
    }
}
