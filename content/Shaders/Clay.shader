// Soft clay, coloured by its vertices. Nearly everything in the world is made of it.
color _Color #ffffff
float _Brightness 1
float _Sheen 0.10
float _Rim 0.32
float _Glow 0
even

surface:
void surface(inout Surface s)
{
    s.color *= _Color.rgb * _Brightness;
    s.alpha *= _Color.a;
    s.sheen = _Sheen;
    s.rim = _Rim;
    s.glow = toLight(s.color) * _Glow;
}
