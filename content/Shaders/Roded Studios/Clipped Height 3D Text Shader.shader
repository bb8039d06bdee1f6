// For letters in a list that scrolls: only what lies between two heights of the world shows.
like WorldInk
float _PositionTop 100000
float _PositionBottom -100000

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    if (v_world.y < _PositionBottom || v_world.y > _PositionTop) discard;
}
