namespace Engine.Frame;

// The phases of a frame, in their order. They are only names, to be used as type arguments too: FrameLoop says what happens in each.

/// <summary>Touches, keys and what the window has to tell.</summary>
public abstract class InputPhase;

/// <summary>Physics steps with their contacts, then triggers.</summary>
public abstract class PhysicsPhase;

/// <summary>Empty at first: for what must be ready before anybody's frame hook.</summary>
public abstract class PreUpdatePhase;

/// <summary>Timers at its front; then components, routines, tweens, timelines and animators; added steps at its end.</summary>
public abstract class UpdatePhase;

/// <summary>Late frame hooks, then the virtual cameras.</summary>
public abstract class LateUpdatePhase;

/// <summary>The picture and the sound of the frame.</summary>
public abstract class DrawPhase;

/// <summary>Routines that waited for the picture, then destruction.</summary>
public abstract class EndPhase;
