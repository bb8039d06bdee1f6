using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Films;

/// <summary>The picture that a film shows just now.</summary>
internal sealed class FilmTexture(Film film) : Texture(film.Width, film.Height, film.Name)
{
    internal override bool HasLevels => false;

    /// <summary>Shows the next picture, and gives back the pixels of the one before for another.</summary>
    public Color32[] Exchange(Color32[] next)
    {
        var shown = Pixels;
        Pixels = next;
        MarkChanged();
        return shown;
    }
}
