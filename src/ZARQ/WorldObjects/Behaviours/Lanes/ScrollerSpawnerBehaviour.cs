/*
 * Moves a row of elements along one direction and puts the front one at the end of the row once it
 * has passed the rear. Only the front element is moved by speed; the others are placed behind
 * their predecessors in the same update. An element that comes round is handed to
 * SimplePatternGenerator as the anchor for a new pattern. A clock, set back by each
 * CollectableEvent, decides whether the next pattern is a special one. ActivateBehavior has to run
 * before the updates, since it opens the generator and lines the elements up.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.PatternGeneration;

namespace ZARQ.WorldObjects;

/// <summary>
/// An endless conveyor. Each piece that comes in again brings new things to collect, and better ones when the player hasn't found any for
/// long.
/// </summary>
public class ScrollerSpawnerBehaviour : WorldObjectBehavior
{
    /// <summary>One element of the conveyor.</summary>
    [Serializable]
    public class ScrollerSpawnerItem
    {
        public Transform ToMove;

        private VariableSizePattern _loadedVariableSizePattern;

        /// <summary>Null where the elements have all one length.</summary>
        public VariableSizePattern TryGetVariableSizePattern()
        {
            // The search runs again whenever the remembered component is no longer alive, because
            // patterns below ToMove come and go while the element stays.
            if (!Alive(_loadedVariableSizePattern))
            {
                _loadedVariableSizePattern = ToMove.SceneObject.GetComponentInChildren<VariableSizePattern>();
            }
            return IfAlive(_loadedVariableSizePattern);
        }
    }

    [Authored]
    private SimplePatternGenerator _simplePatternGenerator;

    /// <summary>The first of them passes first.</summary>
    [Authored]
    private List<ScrollerSpawnerItem> _items = [];

    [Authored]
    private float _secondsBetweenCatchups = 15;

    [Authored]
    private float _distanceBetweenElements = 5;

    /// <summary>Metres a second.</summary>
    [Authored]
    private float _moveSpeed;

    [Authored]
    private Vector3 _scrollDirection = Vector3.Forward;

    [Authored]
    private Transform _firstElementAnchor;

    [Authored]
    private Transform _rearAnchor;

    private int _loadedPatterns;
    private float _timeSpentBetweenCatchups;
    private bool _playCatchup;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        Hear<CollectableEvent>(OnEventReceived);
    }

    public override void Dispose()
    {
        IfAlive(_simplePatternGenerator)?.Dispose();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(_simplePatternGenerator)?.Initialize();
        _timeSpentBetweenCatchups = 0;
        // Speed and distance count in metres only along a direction of length 1; (0, 0, 2) would
        // double both.
        _scrollDirection = _scrollDirection.Normalized;
        PassingElements.LineUp(_items.ConvertAll(static item => item.ToMove), _firstElementAnchor, _scrollDirection, _distanceBetweenElements);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(_simplePatternGenerator)?.DestroyAllPattern();
        _loadedPatterns = 0;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        _timeSpentBetweenCatchups += deltaTime;
        // The flag waits for the next refill, while the clock already starts again.
        if (_timeSpentBetweenCatchups > _secondsBetweenCatchups)
        {
            (_playCatchup, _timeSpentBetweenCatchups) = (true, 0);
        }
        if (_items.Count == 0)
        {
            return;
        }
        _items[0].ToMove.Position += _scrollDirection * (_moveSpeed * deltaTime);
        for (var i = 1; i < _items.Count; i++)
        {
            // From front to back, so that each element follows a predecessor that has already
            // moved in this update.
            Follow(_items[i - 1], _items[i]);
        }
        if (PassingElements.HasPassed(_items[0].ToMove, _rearAnchor, _scrollDirection))
        {
            // The turned element keeps its place for now; in a row of two or more, Follow puts it
            // behind the last one in the next update.
            Refill(PassingElements.Turn(_items).ToMove);
        }
    }

    private void Follow(ScrollerSpawnerItem previous, ScrollerSpawnerItem next)
    {
        if (previous.TryGetVariableSizePattern() is { } before && next.TryGetVariableSizePattern() is { } own)
        {
            // Closes the gap: with the end of the previous pattern at 12 and its own start at 9,
            // the element moves on by 3.
            next.ToMove.Position += before.EndAnchor.Position - own.StartAnchor.Position;
        }
        else
        {
            next.ToMove.Position = previous.ToMove.Position + _scrollDirection * _distanceBetweenElements;
        }
    }

    private void Refill(Transform element)
    {
        if (!Alive(_simplePatternGenerator))
        {
            return;
        }
        // With four elements the first four refills only add; the fifth takes the oldest pattern
        // away first, so the count stays at four.
        if (_loadedPatterns >= _items.Count)
        {
            _simplePatternGenerator.DestroyPattern();
            _loadedPatterns--;
        }
        _simplePatternGenerator.LoadPattern(element, _playCatchup);
        _playCatchup = false;
        _loadedPatterns++;
    }

    private void OnEventReceived(CollectableEvent collected) => _timeSpentBetweenCatchups = 0;
}
