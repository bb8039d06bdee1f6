namespace ZARQ.WorldObjects;

/// <summary>The object goes as soon as nobody sees it.</summary>
public class SelfDestructBehaviour : WorldObjectBehavior;
