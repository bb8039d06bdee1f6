/*
 * Animates a text from a start anchor to an end anchor with two tweens: a sequence that grows and
 * moves it, and a separate one that fades it. TriggerBehavior starts both after killing those of
 * the trigger before, and completion of the sequence switches the text's parent off. OnFrame works
 * beside them, scaling another transform by the distance to the camera and turning the object to
 * the camera.
 */
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Cameras;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Lets a word pop up, rise and fade. It looks equally large from near and far.</summary>
public class TextEffectBehaviour : WorldObjectBehavior
{
    /// <summary>
    /// Share of _duration used for growing, and again for fading. With a duration of 2 seconds the
    /// text grows during the first 0.6 and fades from 1.4 on.
    /// </summary>
    private const float ScaleUpTimeFactor = 0.3f;

    [Authored]
    private TextGraphic _textObject;

    [Authored]
    private Transform _scaleParent;

    [Authored]
    private Transform _startAnchor;

    [Authored]
    private Transform _endAnchor;

    [Authored]
    private Transform _relativeScaleParent;

    [Authored]
    private float _duration;

    [Authored]
    private bool _fadeOut;

    /// <summary>Begins at its start again though it is still on its way.</summary>
    [Authored]
    private bool _resetVisualsBeforeTween;

    [Authored]
    private bool _useRelativeScaling;

    [Authored]
    private float _minDistanceToUpscale;

    [Authored]
    private float _maxDistanceToUpscale;

    [Authored]
    private float _maxScale;

    [Authored]
    private bool _keepTextTowardsView;

    [Authored]
    private string _sfxOnTrigger = "";

    private Tween _movementTween;
    private Tween _fadeTween;
    private bool _updateRelativeScale;
    private Camera _gameCamera;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        GoToStart();
        // There is no word yet.
        IsResting = Alive(_scaleParent) && Alive(_startAnchor);
        _gameCamera = CameraManager.Existing?["GameplayCamera"];
    }

    public override void Dispose()
    {
        // The tweens write to the scene objects through callbacks, so they are stopped before the
        // rest is taken down.
        KillTweens();
        base.Dispose();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        // Ends only the scaling by distance. The tweens run on, and OnFrame still turns the text
        // to the camera.
        _updateRelativeScale = false;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // Otherwise the old tweens and the new ones would write to the same position, scale and
        // colour.
        KillTweens();
        if (!Alive(_scaleParent) || !Alive(_endAnchor))
        {
            return;
        }
        IsResting = false;
        if (_resetVisualsBeforeTween)
        {
            // The sequence switches this object off when it completes, so it has to be on again
            // before the text can show.
            _scaleParent.SceneObject.SetActive(true);
            GoToStart();
            // A finished fade has left the text fully transparent.
            SetAlpha(1);
        }
        var rise = _duration * ScaleUpTimeFactor;
        if (_fadeOut && Alive(_textObject))
        {
            // The delay lets the fade end together with the movement: it starts at 0.7 of the
            // duration and takes 0.3.
            _fadeTween = Tweens.To(() => _textObject.Color.A, SetAlpha, 0, rise).WithTarget(_textObject).WithDelay(_duration - rise);
        }
        // Growing and moving start together, and as moving takes longer the sequence lasts
        // _duration. The goal is the end anchor's local position, read once here, so moving the
        // anchor later has no effect on a running tween.
        _movementTween = Tweens.Sequence()
            .Append(_scaleParent.TweenScale(1, rise))
            .Join(Tweens.To(() => _scaleParent.LocalPosition, place => _scaleParent.LocalPosition = place, _endAnchor.LocalPosition, _duration).WithTarget(_scaleParent))
            .OnCompleted(() =>
            {
                _scaleParent.SceneObject.SetActive(false);
                IsResting = true;
            });
        SFX.Play(_sfxOnTrigger);
        _updateRelativeScale = _useRelativeScaling;
    }

    // Also after its state: the word may still be there.
    protected override void OnFrame()
    {
        if (!Alive(_gameCamera))
        {
            return;
        }
        if (_updateRelativeScale && Alive(_relativeScaleParent))
        {
            // Measured from this object and not from the moving text. With distances of 5 and 25
            // and a _maxScale of 3, a camera 15 away gives 0.5 here and a scale of 2.
            var far = Maths.InverseLerp(_minDistanceToUpscale, _maxDistanceToUpscale, Vector3.Distance(_gameCamera.Transform.Position, Transform.Position));
            var scale = Maths.Lerp(1, _maxScale, far);
            _relativeScaleParent.LocalScale = new Vector3(scale, scale, 1);
        }
        if (_keepTextTowardsView)
        {
            Transform.LookAt(_gameCamera.Transform.Position);
        }
    }

    private void GoToStart()
    {
        // The scale of zero keeps the text unseen until the sequence lets it grow.
        if (Alive(_scaleParent) && Alive(_startAnchor))
        {
            (_scaleParent.Position, _scaleParent.LocalScale) = (_startAnchor.Position, Vector3.Zero);
        }
    }

    private void SetAlpha(float alpha)
    {
        if (Alive(_textObject))
        {
            _textObject.Color = _textObject.Color.WithAlpha(alpha);
        }
    }

    private void KillTweens()
    {
        _movementTween?.Kill();
        _fadeTween?.Kill();
    }
}
