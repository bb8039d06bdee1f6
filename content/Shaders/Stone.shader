// Clay whose edge can shine, for what may be caught right now.
like Clay
color _FresnelColor #000000
float _FresnelPower 3
float _FresnelContrast 0.5

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float edge = 1.0 - saturate(dot(normalize(s.normal), normalize(u_eye - v_world)));
    s.glow += toLight(_FresnelColor.rgb) * pow(edge, _FresnelPower) * _FresnelContrast;
}
