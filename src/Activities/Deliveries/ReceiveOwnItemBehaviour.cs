using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Takes only certain things, which it knows by their names instead of a kind.</summary>
public sealed class ReceiveOwnItemBehaviour : ReceiveItemBehaviour
{
    [Authored, Needed]
    private List<LostItemController> _items = [];

    protected override bool Accepts(LostItemController item) => _items.Contains(item);
}
