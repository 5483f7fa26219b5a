<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="phantom_realm" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="light" type="color" value="#757480"/>
  <property name="natural" type="bool" value="true"/>
  <property name="air" value="violet_motes"/>
  <property name="wind" type="float" value="0.3"/>
 </properties>
 <image source="../../made/tiles/phantom_realm.png" width="256" height="1664"/>
</tileset>
