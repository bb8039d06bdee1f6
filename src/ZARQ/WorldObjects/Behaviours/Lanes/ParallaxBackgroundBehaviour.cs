using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets layers of a background pass by, the far ones slowly.</summary>
public class ParallaxBackgroundBehaviour : WorldObjectBehavior
{
    /// <summary>One layer of the background.</summary>
    [Serializable]
    public class ParallaxBackgroundItem
    {
        public List<Transform> ToMove = [];

        /// <summary>Metres a second.</summary>
        public float MoveSpeed;

        /// <summary>Elements that have left the picture start again here.</summary>
        public Transform StartAnchor;
    }

    [Authored]
    private List<ParallaxBackgroundItem> _items = [];

    [Authored]
    private Vector3 _scrollDirection = Vector3.Forward;

    [Authored]
    private Transform _rearAnchor;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        foreach (var layer in _items)
        {
            foreach (var element in layer.ToMove)
            {
                if (!Alive(element))
                {
                    continue;
                }
                element.Position += _scrollDirection * (layer.MoveSpeed * deltaTime);
                if (Alive(layer.StartAnchor) && PassingElements.HasPassed(element, _rearAnchor, _scrollDirection))
                {
                    element.Position = layer.StartAnchor.Position;
                }
            }
        }
    }
}
