/*
 * Puts the authored texture on the authored image at creation, but only if BuildInfo.IsRodedGames
 * is true; a missing image or texture changes nothing.
 */
using Engine.Drawing;
using Engine.Objects;

namespace Roded.UI;

/// <summary>Shows the maker's sign in games that carry it.</summary>
public sealed class RodedGamesImage : SceneComponent
{
    [Authored]
    private ZUIImage _image;

    [Authored]
    private Texture _texture;

    protected override void OnCreated()
    {
        if (BuildInfo.IsRodedGames)
        {
            SetTexture(_image, _texture);
        }
    }

    public static void SetTexture(ZUIImage image, Texture texture) => IfAlive(image)?.SetTexture(texture);
}
