using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets an endless background pass by.</summary>
public class BackgroundScrollingBehaviour : WorldObjectBehavior
{
    /// <summary>The first of them passes first.</summary>
    [Authored]
    private List<Transform> _elementsToScroll = [];

    [Authored]
    private float _distanceBetweenElements = 37.5f;

    [Authored]
    private float _scrollSpeed = 1;

    [Authored]
    private Vector3 _scrollDirection = Vector3.Right;

    [Authored]
    private Transform _centerAnchor;

    [Authored]
    private Transform _rearAnchor;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _scrollDirection = _scrollDirection.Normalized;
        PassingElements.LineUp(_elementsToScroll, _centerAnchor, _scrollDirection, _distanceBetweenElements);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_elementsToScroll.Count == 0)
        {
            return;
        }
        _elementsToScroll[0].Position += _scrollDirection * (_scrollSpeed * deltaTime);
        PassingElements.LineUp(_elementsToScroll, _elementsToScroll[0], _scrollDirection, _distanceBetweenElements);
        if (PassingElements.HasPassed(_elementsToScroll[0], _rearAnchor, _scrollDirection))
        {
            PassingElements.Turn(_elementsToScroll);
        }
    }
}
