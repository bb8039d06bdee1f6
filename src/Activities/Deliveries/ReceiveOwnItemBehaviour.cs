using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Takes what belongs to it, by name: such things need no kind of their own.</summary>
public sealed class ReceiveOwnItemBehaviour : ReceiveItemBehaviour
{
    [Authored, Needed]
    private List<LostItemController> _items = [];

    protected override bool Accepts(LostItemController item) => _items.Contains(item);
}
