namespace Engine.Frame;

// The phases of a frame in their order. They are only names, which can be used as type arguments. FrameLoop defines the steps of each phase.

/// <summary>Touches, keys and events of the window.</summary>
public abstract class InputPhase;

/// <summary>Physics steps with their contacts, then triggers.</summary>
public abstract class PhysicsPhase;

/// <summary>Empty at first, for steps that have to run before all frame hooks.</summary>
public abstract class PreUpdatePhase;

/// <summary>Timers at its front; then components, routines, tweens, timelines and animators; added steps at its end.</summary>
public abstract class UpdatePhase;

/// <summary>Late frame hooks, then the virtual cameras.</summary>
public abstract class LateUpdatePhase;

/// <summary>The picture and the sound of the frame.</summary>
public abstract class DrawPhase;

/// <summary>Routines that waited for the picture, then destruction.</summary>
public abstract class EndPhase;
