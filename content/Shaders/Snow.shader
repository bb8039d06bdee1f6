// Snow that is seen from the other end of the town: the air between hides less of it, and its shade is blue.
color _Color #ffffff
color _Shade #9db4e8
even

surface:
void surface(inout Surface s)
{
    float turned = smoothstep(0.55, -0.35, dot(normalize(s.normal), normalize(vec3(0.45, 0.55, -0.7))));
    s.color *= mix(vec3(1.0), _Shade.rgb, turned * 0.85) * _Color.rgb;
    s.haze = 0.3;
    s.sheen = 0.0;
    s.rim = 0.0;
}
