// Clay that can be painted with one row of a texture full of ramps; unpainted it looks pale. With USE_FRESNEL its edge shines as a hint.
like Clay
texture _RampTex white
float _RampIndex 0
float _UseRampIndexing 0
float _OverlayValue 0
color _FresnelColor #fff2a8
float _FresnelContrast 2

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    if (_UseRampIndexing > 0.5)
    {
        vec2 size = vec2(textureSize(_RampTex, 0));
        float light = dot(s.color, vec3(0.3, 0.59, 0.11));
        s.color = textureLod(_RampTex, vec2((light * (size.x - 1.0) + 0.5) / size.x, (_RampIndex + 0.5) / size.y), 0.0).rgb * _Brightness;
    }
    s.color = mix(s.color, vec3(0.96, 0.95, 0.92), saturate(_OverlayValue));
#ifdef USE_FRESNEL
    float edge = 1.0 - saturate(dot(normalize(s.normal), normalize(u_eye - v_world)));
    s.glow += toLight(_FresnelColor.rgb) * edge * _FresnelContrast;
#endif
}
