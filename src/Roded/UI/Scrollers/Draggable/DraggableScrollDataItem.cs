using Engine.Objects;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>An entry that can be taken out of its list.</summary>
public class DraggableScrollDataItem : ScrollDataItem
{
    [Authored]
    private bool _isDraggable = true;

    public bool IsDraggable
    {
        get => _isDraggable;
        set => _isDraggable = value;
    }
}
