namespace Roded.UI.Styles;

/// <summary>Takes the colours of a style. Screens hand theirs to all that stand on them.</summary>
public interface IZUIStylable
{
    ZUIStyleResource Style { set; }
}
