// The flat pieces of a picture that is being coloured: their own colour, whatever the light.
like Unlit
cull None

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    s.haze = 0.0;
}
